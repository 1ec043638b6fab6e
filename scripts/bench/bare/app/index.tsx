import { Text } from 'react-native';

/** The smallest app that can be built with the same libraries. The benchmarks compare the real app with it. */
export default function EmptyApp() {
  return <Text>Melvora</Text>;
}
