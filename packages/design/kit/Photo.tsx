import { Image, type ImageProps } from 'expo-image';
import { useReducedMotion } from 'react-native-reanimated';

/** A bundled picture, an address, or an address with its headers and cache key. */
export type PhotoSource = ImageProps['source'];

/** A photo that covers its frame. It is never spoken: the words beside it say what matters. */
export function Photo({ transition, ...rest }: ImageProps) {
  const still = useReducedMotion();
  return <Image aria-hidden contentFit="cover" transition={still ? null : transition} {...rest} />;
}
