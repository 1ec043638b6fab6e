import { Linking } from 'react-native';
import { ANDROID_PACKAGE, OS_VERSION } from './build';

/** From here on Android has a page for the notifications of one application. */
const NOTIFICATION_PAGE_SINCE = 26;

/** Opens a page, a mail or another application; fails when nothing on the phone can. */
export const openAddress = (address: string): Promise<void> => Linking.openURL(address);

/** Leads to where she allows notifications, or else to all settings of the application. */
export async function openNotificationSettings(): Promise<void> {
  try {
    if (!ANDROID_PACKAGE || Number(OS_VERSION) < NOTIFICATION_PAGE_SINCE) throw new Error('No such page');
    await Linking.sendIntent('android.settings.APP_NOTIFICATION_SETTINGS', [
      { key: 'android.provider.extra.APP_PACKAGE', value: ANDROID_PACKAGE },
    ]);
  } catch {
    await Linking.openSettings().catch(() => {});
  }
}
