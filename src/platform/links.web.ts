import '@melvoras/design/kit/device/settings';
import { Linking } from 'react-native';

const note = (address: string) => {
  if (globalThis.device) globalThis.device.opened = [...(globalThis.device.opened ?? []), address];
};

export async function openAddress(address: string): Promise<void> {
  if (globalThis.device?.linksFail) throw new Error('Nothing can open this address');
  note(address);
  await Linking.openURL(address);
}

/** A page cannot lead there. */
export const openNotificationSettings = async (): Promise<void> => note('notification-settings');
