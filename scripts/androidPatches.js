// Changes to the Android project that Expo generates. Each change solves a problem that has no setting in `app.json`.
const {
  AndroidConfig,
  withAndroidManifest,
  withAndroidStyles,
  withGradleProperties,
  withMainActivity,
  withMainApplication,
} = require('expo/config-plugins');

/**
 * By default, the app can store only 6 MB of data on Android. That is too little for a catalogue of two hundred plans.
 */
const withLargerAsyncStorage = (config) =>
  withGradleProperties(config, (gradleProperties) => {
    gradleProperties.modResults.push({ type: 'property', key: 'AsyncStorage_db_size_in_MB', value: '50' });
    return gradleProperties;
  });

/**
 * Android restarts an activity when certain device settings change, which would interrupt a training. This prevents the
 * restart when the user turns on bold text, or when a keyboard connects or disconnects. A new font size must still
 * restart the activity: otherwise, React Native 0.86 does not resize the text boxes, and the larger text is cut off.
 */
const withFewerActivityRestarts = (config) =>
  withAndroidManifest(config, (androidManifest) => {
    const mainActivity = AndroidConfig.Manifest.getMainActivityOrThrow(androidManifest.modResults);
    mainActivity.$['android:configChanges'] += '|fontWeightAdjustment|navigation';
    return androidManifest;
  });

/**
 * Because the app has the camera permission, the Play Store would offer it only to devices that have a camera with
 * autofocus. Many tablets have no such camera.
 */
const withOptionalCamera = (config) =>
  withAndroidManifest(config, (androidManifest) => {
    androidManifest.modResults.manifest['uses-feature'] = [
      { $: { 'android:name': 'android.hardware.camera', 'android:required': 'false' } },
      { $: { 'android:name': 'android.hardware.camera.autofocus', 'android:required': 'false' } },
    ];
    return androidManifest;
  });

/**
 * React Native measures text by the advance widths of its letters. Since Android 15, the system wraps lines by the
 * drawn shapes of the letters, which can be wider. Then the last word could wrap to a line that is not visible.
 */
const withoutTruncatedText = (config) =>
  withAndroidStyles(config, (androidStyles) => {
    androidStyles.modResults = AndroidConfig.Styles.assignStylesValue(androidStyles.modResults, {
      add: true,
      parent: AndroidConfig.Styles.getAppThemeGroup(),
      name: 'android:useBoundsForWidth',
      value: 'false',
      targetApi: '35',
    });
    return androidStyles;
  });

/** Inserts Kotlin code into a file of the Android project, after the text that `insertPosition` matches. */
const withKotlinCode = (withAndroidFile, insertPosition, kotlinCode) => (config) =>
  withAndroidFile(config, (androidFile) => {
    const { contents, path } = androidFile.modResults;
    const newContents = contents.replace(insertPosition, (matchedText) => matchedText + kotlinCode);
    if (newContents === contents) throw new Error(`${path} has changed`);
    androidFile.modResults.contents = newContents;
    return androidFile;
  });

const ACTIVITY_CLASS_START_PATTERN = /class MainActivity .*\{\n/;
const BEFORE_ON_CREATE_PATTERN = /(?=\n *super\.onCreate\(null\))/;

// When Android restores an app that it has closed, it delivers the link that first opened the app once more. The app
// must not open this link again.
const withoutRepeatedLink = withKotlinCode(
  withMainActivity,
  BEFORE_ON_CREATE_PATTERN,
  `
    if (savedInstanceState != null || intent.flags and android.content.Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY != 0) intent.data = null`,
);
// When the user opens another link later, Android passes it to `onNewIntent`. React Native reads links from the intent
// of the activity, so this code stores the new intent there.
const withLatestLink = withKotlinCode(
  withMainActivity,
  ACTIVITY_CLASS_START_PATTERN,
  `
  override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }
`,
);

// On Android 12 and 13, Expo does not remove the splash screen if the user leaves the app while the splash screen is
// visible. It would still cover the app when the user returns. With this code, Android itself removes it.
const withSystemSplashRemoval = withKotlinCode(
  withMainActivity,
  BEFORE_ON_CREATE_PATTERN,
  `
    if (android.os.Build.VERSION.SDK_INT in 31..33) splashScreen.clearOnExitAnimationListener()`,
);

// If the crop screen cannot open an image, it returns the result code 204. The image picker does not handle this code,
// so the app would crash. This code replaces it with the result code for a cancelled selection.
const withoutImageCropCrash = withKotlinCode(
  withMainActivity,
  ACTIVITY_CLASS_START_PATTERN,
  `
  override fun onActivityResult(requestCode: Int, resultCode: Int, data: android.content.Intent?) =
    super.onActivityResult(requestCode, if (resultCode == 204) RESULT_CANCELED else resultCode, data)
`,
);

// Without pings, the app does not notice that a connection is lost. It would send its requests over the lost connection
// for up to 15 minutes, although a new connection would work.
const withConnectionPings = withKotlinCode(
  withMainApplication,
  /(?=\n *loadReactNative\(this\))/,
  `
    com.facebook.react.modules.network.OkHttpClientProvider.run {
      setOkHttpClientFactory { createClientBuilder().pingInterval(30, java.util.concurrent.TimeUnit.SECONDS).build() }
    }`,
);

// With React Native 0.86, the app can crash when the user taps a text field. React Native includes a fix, but it is
// turned off by default.
const withoutTextFieldCrash = withKotlinCode(
  withMainApplication,
  /\n *loadReactNative\(this\)/,
  `
    com.facebook.react.internal.featureflags.ReactNativeFeatureFlags.dangerouslyForceOverride(
      object : com.facebook.react.internal.featureflags.ReactNativeNewArchitectureFeatureFlagsDefaults() {
        override fun fixFindShadowNodeByTagRaceCondition() = true
      })`,
);

const ANDROID_PATCHES = [
  withLargerAsyncStorage,
  withFewerActivityRestarts,
  withOptionalCamera,
  withoutTruncatedText,
  withoutRepeatedLink,
  withLatestLink,
  withSystemSplashRemoval,
  withoutImageCropCrash,
  withoutTextFieldCrash,
  withConnectionPings,
];

exports.withAndroidPatches = (config) =>
  ANDROID_PATCHES.reduce((patchedConfig, withPatch) => withPatch(patchedConfig), config);
