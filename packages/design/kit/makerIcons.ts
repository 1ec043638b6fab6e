// Icons of the makers' own screens: users never load them.
import Bomb from 'lucide-react-native/icons/bomb';
import CodeXml from 'lucide-react-native/icons/code-xml';
import Flag from 'lucide-react-native/icons/flag';
import FlaskConical from 'lucide-react-native/icons/flask-conical';
import Palette from 'lucide-react-native/icons/palette';
import { drawn } from './icons';

export const BombIcon = drawn(() => Bomb);
export const CodeIcon = drawn(() => CodeXml);
export const FlagIcon = drawn(() => Flag);
export const FlaskIcon = drawn(() => FlaskConical);
export const PaletteIcon = drawn(() => Palette);
