const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

config.resolver.assetExts.push('wasm');

// What packages would bring into a browser's first load although this app never uses it.
const unusedInBrowsers = [
  // All of react-native-web, for an InteractionManager that the navigator can do without.
  { importer: /@react-navigation[\\/]stack[\\/].*InteractionManager/, name: /^react-native-web/ },
  // The navigator's own headers and buttons: the app draws its pages whole.
  {
    importer: /@react-navigation[\\/]elements[\\/]lib[\\/]module[\\/]index\.js$/,
    name: /\/(Badge|Button|Header|Header(Back)?Button|HeaderTitle|Label|Lazy|MissingIcon|PlatformPressable|Screen)\.js$/,
  },
  // Animated.FlatList and Animated.SectionList, which don't exist in browsers therefore.
  { importer: /react-native-web[\\/].*Animated\.js$/, name: /Animated(Flat|Section)List$/ },
];

config.resolver.resolveRequest = (context, name, platform) => {
  const isUnused = ({ importer, name: unused }) =>
    unused.test(name) && importer.test(context.originModulePath);
  return platform === 'web' && unusedInBrowsers.some(isUnused)
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);
};

module.exports = config;
