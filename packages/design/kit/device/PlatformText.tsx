/** The text of the phone: it grows with her font size and shrinks to fit by itself. */
export { Text as PlatformText } from 'react-native';
