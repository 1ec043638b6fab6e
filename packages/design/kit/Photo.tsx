import { Image, type ImageProps } from 'expo-image';
import { Platform } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';

/** A bundled picture, an address, or an address with its headers and cache key. */
export type PhotoSource = ImageProps['source'];

/** A browser sends none of our headers, and would fetch a picture that has some again and again. */
const withoutHeaders = (source: PhotoSource): PhotoSource =>
  source && typeof source === 'object' && 'uri' in source ? source.uri : source;

const drawn = Platform.OS === 'web' ? withoutHeaders : (source: PhotoSource) => source;

/** A photo that covers its frame. It is never spoken: the words beside it say what matters. */
export function Photo({ source, transition, ...rest }: ImageProps) {
  const still = useReducedMotion();
  return (
    <Image aria-hidden contentFit="cover" source={drawn(source)} transition={still ? null : transition} {...rest} />
  );
}
