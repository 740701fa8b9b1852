const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

const { getMainActivityOrThrow, getMainApplicationOrThrow } = AndroidConfig.Manifest;

/**
 * Settings of the phone that people can change while the app is open. React Native follows sizes at
 * once.
 */
const CHANGES = 'fontScale|fontWeightAdjustment|density|locale|layoutDirection|navigation';

/** Keeps Android from making the app's window anew, or the wrong way round, to fit its settings. */
module.exports = (config) =>
  withAndroidManifest(config, ({ modResults, ...modified }) => {
    const activity = getMainActivityOrThrow(modResults).$;
    const known = activity['android:configChanges']?.split('|') ?? [];
    activity['android:configChanges'] = [...new Set([...known, ...CHANGES.split('|')])].join('|');
    // The app is in English, for everybody. A library that can be mirrored must not stop the build.
    const application = getMainApplicationOrThrow(modResults).$;
    application['android:supportsRtl'] = 'false';
    application['tools:replace'] = 'android:supportsRtl';
    return { ...modified, modResults };
  });
