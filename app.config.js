// Extends `app.json` with the values that depend on the build settings, and modifies the generated Android project.
const { existsSync } = require('node:fs');
const { withAndroidPatches } = require('./scripts/androidPatches.js');

const DEFAULT_SETTINGS_FILE = `${__dirname}/src/platform/settings.json`;

module.exports = ({ config }) => {
  const settingsFile = process.env.SETTINGS_FILE ?? DEFAULT_SETTINGS_FILE;
  const { DEFAULT_SETTINGS, writeSettings } = require('./scripts/settings.mjs');
  // EAS also reads this configuration in a fresh checkout, where most settings are not known yet, so `writeSettings`
  // would fail. EAS sets `APP_ENV`, and its build server writes the settings file before it bundles the app.
  if (!existsSync(settingsFile) && !process.env.APP_ENV) writeSettings({}, settingsFile);
  const { APP_ENV, WEB_ORIGIN } = existsSync(settingsFile)
    ? require(settingsFile)
    : { ...DEFAULT_SETTINGS, ...process.env };

  const webHost = new URL(WEB_ORIGIN).hostname;
  const { SENTRY_AUTH_TOKEN, SENTRY_ORG, SENTRY_PROJECT } = process.env;
  // Makes the Android build upload its source map to Sentry. Without a token, this upload would fail.
  const sourceMapUpload = ['@sentry/react-native/expo', { organization: SENTRY_ORG, project: SENTRY_PROJECT }];
  const appLinkFilters = ['/app', '/pobierz'].map((pathPrefix) => ({ scheme: 'https', host: webHost, pathPrefix }));
  return withAndroidPatches({
    ...config,
    name: APP_ENV === 'staging' ? `${config.name} [STAGING]` : config.name,
    plugins: SENTRY_AUTH_TOKEN ? [...config.plugins, sourceMapUpload] : config.plugins,
    android: {
      ...config.android,
      // With `true`, the back button would always close the app on Android 13 to 15, even if it could go back a screen.
      predictiveBackGestureEnabled: false,
      intentFilters: [{ action: 'VIEW', autoVerify: true, data: appLinkFilters, category: ['BROWSABLE', 'DEFAULT'] }],
    },
  });
};
