const { styleText } = require('node:util');

const needed = ['EXPO_PUBLIC_SITE_URL', 'EXPO_PUBLIC_APP_HOST', 'EXPO_PUBLIC_SUPPORT_EMAIL'];
const store = { android: 'EXPO_PUBLIC_PLAY_STORE_URL', ios: 'EXPO_PUBLIC_APP_STORE_URL' };

const warned = new Set();

/** Says once what a build for phones lacks: without it the app leads to addresses that don't exist. */
module.exports = function warnOfMissingSettings(platform) {
  const missing = [...needed, store[platform]].filter((name) => !process.env[name]);
  if (warned.has(platform) || missing.length === 0) return;
  warned.add(platform);
  const text = `The app for ${platform} is built without ${missing.join(', ')} (see README.md).`;
  console.warn(styleText('yellow', text));
};
