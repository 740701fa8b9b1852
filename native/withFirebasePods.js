const { withPodfile } = require('expo/config-plugins');

const FLAG = '$RNFirebaseDisableSPM = true';

/** Firebase's pods are in every build; static frameworks can't take them from Swift packages. */
module.exports = (config) =>
  withPodfile(config, (modified) => {
    const { contents } = modified.modResults;
    if (!contents.includes(FLAG)) modified.modResults.contents = `${FLAG}\n${contents}`;
    return modified;
  });
