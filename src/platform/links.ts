import { Linking } from 'react-native';
import { ANDROID_PACKAGE, OS_VERSION } from './build';

/** Since this API level (Android 8), Android has a settings page for the notifications of each app. */
const NOTIFICATION_SETTINGS_MIN_API_LEVEL = 26;

/** Opens a web page, a new email or another app. Throws if no app on the device can open the URL. */
export const openUrl = (url: string): Promise<void> => Linking.openURL(url);

/**
 * Opens the notification settings of the app. If the device has no such page, opens the general settings of the app.
 */
export async function openNotificationSettings(): Promise<void> {
  try {
    if (!ANDROID_PACKAGE || Number(OS_VERSION) < NOTIFICATION_SETTINGS_MIN_API_LEVEL) throw new Error('No such page');
    await Linking.sendIntent('android.settings.APP_NOTIFICATION_SETTINGS', [
      { key: 'android.provider.extra.APP_PACKAGE', value: ANDROID_PACKAGE },
    ]);
  } catch {
    await Linking.openSettings().catch(() => {});
  }
}
