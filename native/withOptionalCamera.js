const { withAndroidManifest } = require('expo/config-plugins');

/** Google Play hides an app that may use the camera from devices without a rear one. */
const FEATURES = ['android.hardware.camera', 'android.hardware.camera.autofocus'];

/** The app works without taking photos and scanning codes. */
module.exports = (config) =>
  withAndroidManifest(config, (modified) => {
    const { manifest } = modified.modResults;
    const others = (manifest['uses-feature'] ?? []).filter(
      ({ $ }) => !FEATURES.includes($['android:name']),
    );
    const optional = FEATURES.map((name) => ({
      $: { 'android:name': name, 'android:required': 'false' },
    }));
    manifest['uses-feature'] = [...others, ...optional];
    return modified;
  });
