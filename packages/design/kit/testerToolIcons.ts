// Icons that only the tester tools use. They are in a separate file, so that users never load them.
import Bomb from 'lucide-react-native/icons/bomb';
import CodeXml from 'lucide-react-native/icons/code-xml';
import Flag from 'lucide-react-native/icons/flag';
import FlaskConical from 'lucide-react-native/icons/flask-conical';
import Palette from 'lucide-react-native/icons/palette';
import { createIcon } from './icons';

export const BombIcon = createIcon(() => Bomb);
export const CodeIcon = createIcon(() => CodeXml);
export const FlagIcon = createIcon(() => Flag);
export const FlaskIcon = createIcon(() => FlaskConical);
export const PaletteIcon = createIcon(() => Palette);
