import { Text } from 'react-native';

/** The least this stack can show: the application is measured beside it. */
export default function Bare() {
  return <Text>Melvora</Text>;
}
