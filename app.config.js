// app.json, and Firebase where its two files are at hand. They belong to whoever publishes the app;
// a build without them has no push messages, analytics or crash reports.
const androidFile = process.env.FIREBASE_ANDROID_FILE;
const iosFile = process.env.FIREBASE_IOS_FILE;

const firebasePlugins = [
  ['@react-native-firebase/app', { ios: { disableSPM: true } }],
  '@react-native-firebase/crashlytics',
  './native/withFirebaseStart.js',
];

module.exports = ({ config }) => {
  if (!androidFile || !iosFile) return config;
  return {
    ...config,
    android: { ...config.android, googleServicesFile: androidFile },
    ios: { ...config.ios, googleServicesFile: iosFile },
    plugins: [...config.plugins, ...firebasePlugins],
  };
};
