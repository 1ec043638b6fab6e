// Adds to `app.json` the values that depend on the settings of a build, and changes the generated Android project.
const { existsSync } = require('node:fs');
const {
  AndroidConfig,
  withAndroidManifest,
  withAndroidStyles,
  withGradleProperties,
  withMainActivity,
  withMainApplication,
} = require('expo/config-plugins');

const defaultSettingsFile = `${__dirname}/src/platform/settings.json`;

/**
 * By default, the app can store only 6 MB of data on Android. That is too little for a catalogue of two hundred plans.
 */
const withLargerStorage = (config) =>
  withGradleProperties(config, ({ modResults, ...rest }) => ({
    ...rest,
    modResults: [...modResults, { type: 'property', key: 'AsyncStorage_db_size_in_MB', value: '50' }],
  }));

/**
 * Android restarts an activity when certain device settings change, which would interrupt a training. This prevents the
 * restart when the user turns on bold text, or when a keyboard connects or disconnects. A new font size must restart
 * the activity: otherwise, React Native 0.86 keeps the size of the text boxes and cuts off the larger texts.
 */
const withFewerRestarts = (config) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(modResults).$;
    activity['android:configChanges'] += '|fontWeightAdjustment|navigation';
    return { ...rest, modResults };
  });

/**
 * The app has the camera permission. By default, the Play Store then offers it only to devices whose camera has
 * autofocus, and not to many tablets.
 */
const withOptionalCamera = (config) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    const features = ['android.hardware.camera', 'android.hardware.camera.autofocus'].map((name) => ({
      $: { 'android:name': name, 'android:required': 'false' },
    }));
    return { ...rest, modResults: { ...modResults, manifest: { ...modResults.manifest, 'uses-feature': features } } };
  });

/**
 * React Native calculates the width of a text from the nominal widths of its letters. From Android 15 on, the system
 * breaks lines by the drawn shapes of the letters, which can be wider. The last word would then disappear.
 */
const withCompleteTexts = (config) =>
  withAndroidStyles(config, ({ modResults, ...rest }) => {
    const item = {
      parent: AndroidConfig.Styles.getAppThemeGroup(),
      name: 'android:useBoundsForWidth',
      value: 'false',
      targetApi: '35',
    };
    return { ...rest, modResults: AndroidConfig.Styles.assignStylesValue(modResults, { add: true, ...item }) };
  });

/** Inserts Kotlin code into a file of the Android project, after the text that `codePosition` matches. */
const withKotlinCode = (withFile, codePosition, kotlinCode) => (config) =>
  withFile(config, ({ modResults, ...rest }) => {
    const contents = modResults.contents.replace(codePosition, (found) => found + kotlinCode);
    if (contents === modResults.contents) throw new Error(`${modResults.path} has changed`);
    return { ...rest, modResults: { ...modResults, contents } };
  });

const START_OF_ACTIVITY_CLASS = /class MainActivity .*\{\n/;
const BEFORE_ON_CREATE = /(?=\n *super\.onCreate\(null\))/;

// When Android reopens an app that it had closed, it repeats the link of the first start. The app must not open it
// again.
const withoutOldLink = withKotlinCode(
  withMainActivity,
  BEFORE_ON_CREATE,
  `
    if (savedInstanceState != null || intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0) intent.data = null`,
);
// If the user has opened a new link meanwhile, it arrives here. React Native reads the link from the saved intent.
const withNewLink = withKotlinCode(
  withMainActivity,
  START_OF_ACTIVITY_CLASS,
  `
  override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }
`,
);

// On Android 12 and 13, Expo does not remove the splash screen if the user leaves the app while it is visible. After
// the user's return it would cover the app. With this code, Android removes it.
const withSystemSplashRemoval = withKotlinCode(
  withMainActivity,
  BEFORE_ON_CREATE,
  `
    if (android.os.Build.VERSION.SDK_INT in 31..33) splashScreen.clearOnExitAnimationListener()`,
);

// If an image cannot be opened, the screen that crops it returns the code 204. The image picker does not know this
// code, and the app would crash.
const withoutImageCrash = withKotlinCode(
  withMainActivity,
  START_OF_ACTIVITY_CLASS,
  `
  override fun onActivityResult(requestCode: Int, resultCode: Int, data: android.content.Intent?) =
    super.onActivityResult(requestCode, if (resultCode == 204) RESULT_CANCELED else resultCode, data)
`,
);

// Without pings, the app does not notice that a connection is lost. It would send its requests over this connection for
// up to 15 minutes, although a new connection would work.
const withConnectionPings = withKotlinCode(
  withMainApplication,
  /(?=\n *loadReactNative\(this\))/,
  `
    com.facebook.react.modules.network.OkHttpClientProvider.run {
      setOkHttpClientFactory { createClientBuilder().pingInterval(30, java.util.concurrent.TimeUnit.SECONDS).build() }
    }`,
);

// In React Native 0.86, the app can crash when the user taps a text field. The fix is included, but off by default.
const withoutTextFieldCrash = withKotlinCode(
  withMainApplication,
  /\n *loadReactNative\(this\)/,
  `
    com.facebook.react.internal.featureflags.ReactNativeFeatureFlags.dangerouslyForceOverride(
      object : com.facebook.react.internal.featureflags.ReactNativeNewArchitectureFeatureFlagsDefaults() {
        override fun fixFindShadowNodeByTagRaceCondition() = true
      })`,
);

module.exports = ({ config }) => {
  const settingsFile = process.env.SETTINGS_FILE ?? defaultSettingsFile;
  const { DEFAULT_SETTINGS, writeSettings } = require('./scripts/settings.mjs');
  // EAS also reads this configuration in a new checkout, when most settings are not known yet. `writeSettings` would
  // fail there. The build server of EAS writes the file before it bundles the app.
  if (!existsSync(settingsFile) && !process.env.APP_ENV) writeSettings({}, settingsFile);
  const { APP_ENV, WEB_ORIGIN } = existsSync(settingsFile)
    ? require(settingsFile)
    : { ...DEFAULT_SETTINGS, ...process.env };

  const host = new URL(WEB_ORIGIN).hostname;
  const linkFilters = ['/app', '/pobierz'].map((pathPrefix) => ({ scheme: 'https', host, pathPrefix }));
  const appConfig = {
    ...config,
    name: APP_ENV === 'staging' ? `${config.name} [STAGING]` : config.name,
    android: {
      ...config.android,
      // If it were true, the back button would close the app on Android 13 to 15, whatever screen is open.
      predictiveBackGestureEnabled: false,
      intentFilters: [{ action: 'VIEW', autoVerify: true, data: linkFilters, category: ['BROWSABLE', 'DEFAULT'] }],
    },
  };
  const plugins = [
    withLargerStorage,
    withFewerRestarts,
    withOptionalCamera,
    withCompleteTexts,
    withoutOldLink,
    withNewLink,
    withSystemSplashRemoval,
    withoutImageCrash,
    withoutTextFieldCrash,
    withConnectionPings,
  ];
  return plugins.reduce((changed, change) => change(changed), appConfig);
};
