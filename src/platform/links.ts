import { Linking } from 'react-native';
import { ANDROID_PACKAGE, OS_VERSION } from './build';

/** Since this API level (Android 8), the settings have a page for the notifications of each app. */
const NOTIFICATION_SETTINGS_API_LEVEL = 26;

/** Opens a web page, an email or another app. Throws if no app on the device can open the URL. */
export const openUrl = (address: string): Promise<void> => Linking.openURL(address);

/** Opens the notification settings of the app or, if there is no such page, all its settings. */
export async function openNotificationSettings(): Promise<void> {
  try {
    if (!ANDROID_PACKAGE || Number(OS_VERSION) < NOTIFICATION_SETTINGS_API_LEVEL) throw new Error('No such page');
    await Linking.sendIntent('android.settings.APP_NOTIFICATION_SETTINGS', [
      { key: 'android.provider.extra.APP_PACKAGE', value: ANDROID_PACKAGE },
    ]);
  } catch {
    await Linking.openSettings().catch(() => {});
  }
}
