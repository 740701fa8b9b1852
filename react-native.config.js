const { existsSync } = require('node:fs');

const hasFirebase = existsSync(`${__dirname}/ios/Quorvel/GoogleService-Info.plist`);

/** Crashlytics adds a step to every build for iOS that fails where there is no Firebase project. */
const withoutFirebase = {
  '@react-native-firebase/crashlytics': { platforms: { ios: { scriptPhases: [] } } },
};

module.exports = { dependencies: hasFirebase ? {} : withoutFirebase };
