# Creates the font for the browser: one small file that contains all weights. It is made from two of the five font files
# that the Android app contains.
# pip install fonttools brotli && python3 scripts/font/build.py
from pathlib import Path

from fontTools.designspaceLib import DesignSpaceDocument
from fontTools.ttLib import TTFont
from fontTools.varLib import build

root = Path(__file__).parents[2]
space = DesignSpaceDocument()
space.addAxisDescriptor(name='Weight', tag='wght', minimum=400, default=400, maximum=800)
fonts = []
for weight, name in [(400, 'Regular'), (800, 'ExtraBold')]:
    font = TTFont(root / f'node_modules/@expo-google-fonts/manrope/{weight}{name}/Manrope_{weight}{name}.ttf')
    space.addSourceDescriptor(font=font, name=name, location={'Weight': weight})
    fonts.append(font)
# The two files describe the character "×" differently. Without this line, it would be thin in all weights.
fonts[1]['glyf']['multiply'].flags = fonts[0]['glyf']['multiply'].flags

variable, _, _ = build(space)
variable.flavor = 'woff2'
variable.save(root / 'public/fonts/manrope.woff2')
