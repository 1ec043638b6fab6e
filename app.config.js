// Adds to `app.json` what follows from the settings of a build, and mends what Android does wrong of its own accord.
const { existsSync } = require('node:fs');
const {
  AndroidConfig,
  withAndroidManifest,
  withAndroidStyles,
  withGradleProperties,
  withMainActivity,
  withMainApplication,
} = require('expo/config-plugins');

const usualSettings = `${__dirname}/src/platform/settings.json`;

/** Of its own accord the storage of an Android phone takes 6 MB: too little for a catalogue of two hundred plans. */
const withRoomToStore = (config) =>
  withGradleProperties(config, ({ modResults, ...rest }) => ({
    ...rest,
    modResults: [...modResults, { type: 'property', key: 'AsyncStorage_db_size_in_MB', value: '50' }],
  }));

/**
 * Else bolder letters, or a keyboard that falls asleep, would begin everything anew, amid a training. Larger letters
 * have to: React Native 0.86 would draw them in the boxes of the smaller ones, and cut them off until the next start.
 */
const withoutRestarts = (config) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(modResults).$;
    activity['android:configChanges'] += '|fontWeightAdjustment|navigation';
    return { ...rest, modResults };
  });

/** Of its own accord the store offers whoever may use a camera only to devices with one that focuses: not to many tablets. */
const withoutCameraToo = (config) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    const features = ['android.hardware.camera', 'android.hardware.camera.autofocus'].map((name) => ({
      $: { 'android:name': name, 'android:required': 'false' },
    }));
    return { ...rest, modResults: { ...modResults, manifest: { ...modResults.manifest, 'uses-feature': features } } };
  });

/** A text has the room that its letters are said to take. Android 15 breaks it by their ink: the last word would go. */
const withWholeTexts = (config) =>
  withAndroidStyles(config, ({ modResults, ...rest }) => {
    const item = {
      parent: AndroidConfig.Styles.getAppThemeGroup(),
      name: 'android:useBoundsForWidth',
      value: 'false',
      targetApi: '35',
    };
    return { ...rest, modResults: AndroidConfig.Styles.assignStylesValue(modResults, { add: true, ...item }) };
  });

/** Adds lines of Kotlin at a place in what a build writes anew each time. */
const withLines = (withFile, place, lines) => (config) =>
  withFile(config, ({ modResults, ...rest }) => {
    const contents = modResults.contents.replace(place, (found) => found + lines);
    if (contents === modResults.contents) throw new Error(`${modResults.path} has changed`);
    return { ...rest, modResults: { ...modResults, contents } };
  });

const IN_ACTIVITY = /class MainActivity .*\{\n/;
const AT_START = /(?=\n *super\.onCreate\(null\))/;

// Android starts an application that it had closed with the link of its first start: an old one, in place of hers.
const forgetOldLink = withLines(
  withMainActivity,
  AT_START,
  `
    if (savedInstanceState != null || intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0) intent.data = null`,
);
const keepNewLink = withLines(
  withMainActivity,
  IN_ACTIVITY,
  `
  override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }
`,
);

// On Android 12 and 13 Expo forgets the splash when she leaves before its end: on her return it would cover everything.
const leaveSplashToPhone = withLines(
  withMainActivity,
  AT_START,
  `
    if (android.os.Build.VERSION.SDK_INT in 31..33) splashScreen.clearOnExitAnimationListener()`,
);

// A picture that cannot be opened, 204 in the cropper's words, is unknown to the picker and would close the application.
const surviveBrokenPictures = withLines(
  withMainActivity,
  IN_ACTIVITY,
  `
  override fun onActivityResult(requestCode: Int, resultCode: Int, data: android.content.Intent?) =
    super.onActivityResult(requestCode, if (resultCode == 204) RESULT_CANCELED else resultCode, data)
`,
);

// Else a phone asks for a quarter of an hour over a line that has died in silence, while a new one would work.
const leaveDeadLines = withLines(
  withMainApplication,
  /(?=\n *loadReactNative\(this\))/,
  `
    com.facebook.react.modules.network.OkHttpClientProvider.run {
      setOkHttpClientFactory { createClientBuilder().pingInterval(30, java.util.concurrent.TimeUnit.SECONDS).build() }
    }`,
);

// Else the tap on a text field may close the application: React Native 0.86 has the mend, and leaves it switched off.
const surviveTapsOnFields = withLines(
  withMainApplication,
  /\n *loadReactNative\(this\)/,
  `
    com.facebook.react.internal.featureflags.ReactNativeFeatureFlags.dangerouslyForceOverride(
      object : com.facebook.react.internal.featureflags.ReactNativeNewArchitectureFeatureFlagsDefaults() {
        override fun fixFindShadowNodeByTagRaceCondition() = true
      })`,
);

module.exports = ({ config }) => {
  const file = process.env.SETTINGS_FILE ?? usualSettings;
  const { LOCAL, writeSettings } = require('./scripts/settings.mjs');
  // EAS asks in a fresh checkout before it knows them all; its server writes them before it bundles.
  if (!existsSync(file) && !process.env.APP_ENV) writeSettings({}, file);
  const { APP_ENV, WEB_ORIGIN } = existsSync(file) ? require(file) : { ...LOCAL, ...process.env };

  const host = new URL(WEB_ORIGIN).hostname;
  const links = ['/app', '/pobierz'].map((pathPrefix) => ({ scheme: 'https', host, pathPrefix }));
  const ours = {
    ...config,
    name: APP_ENV === 'staging' ? `${config.name} [STAGING]` : config.name,
    android: {
      ...config.android,
      // With it Android 13 to 15 close the application at the back key, and never ask it.
      predictiveBackGestureEnabled: false,
      intentFilters: [{ action: 'VIEW', autoVerify: true, data: links, category: ['BROWSABLE', 'DEFAULT'] }],
    },
  };
  const changes = [
    withRoomToStore,
    withoutRestarts,
    withoutCameraToo,
    withWholeTexts,
    forgetOldLink,
    keepNewLink,
    leaveSplashToPhone,
    surviveBrokenPictures,
    surviveTapsOnFields,
    leaveDeadLines,
  ];
  return changes.reduce((changed, change) => change(changed), ours);
};
