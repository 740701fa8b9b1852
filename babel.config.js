// Phones run worklets from their text, which browsers would only load.
const forBrowsers = ['react-native-worklets/plugin', { omitNativeOnlyData: true }];

module.exports = (api) => {
  const isWeb = api.caller((caller) => caller?.platform === 'web');
  const preset = isWeb ? { worklets: false, reanimated: false } : {};
  return {
    presets: [['babel-preset-expo', preset]],
    plugins: isWeb ? [forBrowsers] : [],
  };
};
