import '@melvoras/design/kit/device/settings';
import { Linking } from 'react-native';

export async function openAddress(address: string): Promise<void> {
  if (globalThis.device?.linksFail) throw new Error('Nothing can open this address');
  if (globalThis.device) globalThis.device.opened = [...(globalThis.device.opened ?? []), address];
  await Linking.openURL(address);
}
