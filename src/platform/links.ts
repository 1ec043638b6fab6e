import { Linking } from 'react-native';

/** Opens a page, a mail or another application; fails when nothing on the phone can. */
export const openAddress = (address: string): Promise<void> => Linking.openURL(address);
