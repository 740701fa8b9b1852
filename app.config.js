// The part of the app's configuration that depends on who builds the app, and for which site.
const site = require('./src/platform/site.json');

const {
  EXPO_PUBLIC_SITE_URL: siteUrl,
  EXPO_PUBLIC_APP_HOST: appHost,
  EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID: googleClient,
  EXPO_PUBLIC_SYSTEM_PHOTO_PICKER: systemPhotoPicker,
  FIREBASE_ANDROID_FILE: androidFile,
  FIREBASE_IOS_FILE: iosFile,
  BUILD_NUMBER: buildNumber,
} = process.env;

// A setting that is left blank counts as left out.
const hosts = [new URL(siteUrl || site.url).hostname, appHost || site.appHost];

// Google Play keeps them for apps that couldn't do without. The system's own picker needs none.
const galleryRights = ['IMAGES', 'VIDEO', 'VISUAL_USER_SELECTED'].map(
  (name) => `android.permission.READ_MEDIA_${name}`,
);

// They belong to whoever publishes the app; a system without its file has no push messages, analytics
// or crash reports.
const firebasePlugins = [
  ...(androidFile ? ['@react-native-firebase/crashlytics'] : []),
  ...(iosFile ? ['./native/withFirebaseStart.js'] : []),
];

// Google's answer comes back to the client's own name, written backwards.
const googlePlugin = () => [
  '@react-native-google-signin/google-signin',
  { iosUrlScheme: googleClient.split('.').reverse().join('.') },
];

module.exports = ({ config }) => ({
  ...config,
  android: {
    ...config.android,
    blockedPermissions: [
      ...config.android.blockedPermissions,
      ...(systemPhotoPicker === '1' ? galleryRights : []),
    ],
    ...(buildNumber && { versionCode: Number(buildNumber) }),
    ...(androidFile && { googleServicesFile: androidFile }),
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        category: ['BROWSABLE', 'DEFAULT'],
        data: hosts.map((host) => ({ scheme: 'https', host })),
      },
    ],
  },
  ios: {
    ...config.ios,
    ...(buildNumber && { buildNumber }),
    ...(iosFile && { googleServicesFile: iosFile }),
    // For links to the site, and for the passwords that people have saved there.
    associatedDomains: ['applinks', 'webcredentials'].flatMap((service) =>
      hosts.map((host) => `${service}:${host}`),
    ),
  },
  plugins: [
    ...config.plugins,
    ...(googleClient ? [googlePlugin()] : []),
    ...firebasePlugins,
    './native/withFirebasePods.js',
    // Last, so that it comes before the plugin that sets the notifications' color, too.
    '@react-native-firebase/messaging',
  ],
});
