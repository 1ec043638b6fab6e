# Creates the font for the browser: one small file that contains all weights. It is made from two of the five font files
# that the Android app contains.
# pip install fonttools brotli && python3 scripts/font/build.py
from pathlib import Path

from fontTools.designspaceLib import DesignSpaceDocument
from fontTools.ttLib import TTFont
from fontTools.varLib import build

repository_root = Path(__file__).parents[2]
design_space = DesignSpaceDocument()
design_space.addAxisDescriptor(name='Weight', tag='wght', minimum=400, default=400, maximum=800)
fonts = []
for weight, name in [(400, 'Regular'), (800, 'ExtraBold')]:
    font = TTFont(repository_root / f'node_modules/@expo-google-fonts/manrope/{weight}{name}/Manrope_{weight}{name}.ttf')
    design_space.addSourceDescriptor(font=font, name=name, location={'Weight': weight})
    fonts.append(font)
# The two files describe the character "×" differently. Without this line, it would be thin in all weights.
fonts[1]['glyf']['multiply'].flags = fonts[0]['glyf']['multiply'].flags

variable_font, _, _ = build(design_space)
variable_font.flavor = 'woff2'
variable_font.save(repository_root / 'public/fonts/manrope.woff2')
