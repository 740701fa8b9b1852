const { withPodfile } = require('expo/config-plugins');

const FLAGS = [
  // Firebase's pods are in every build; static frameworks can't take them from Swift packages.
  '$RNFirebaseDisableSPM = true',
  // The app shows no advertisements, so nothing in it may know people by their id for them.
  '$RNFirebaseAnalyticsWithoutAdIdSupport = true',
];

module.exports = (config) =>
  withPodfile(config, (modified) => {
    const { contents } = modified.modResults;
    const missing = FLAGS.filter((flag) => !contents.includes(flag));
    modified.modResults.contents = [...missing, contents].join('\n');
    return modified;
  });
