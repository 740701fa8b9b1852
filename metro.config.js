const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

config.resolver.assetExts.push('wasm');

// What two packages would bring into a browser's first load although this app never uses it: all of
// react-native-web for an InteractionManager that the navigator can do without, and the list views
// that hang on Animated (Animated.FlatList and Animated.SectionList don't exist in browsers).
const unusedInBrowsers = [
  { importer: /@react-navigation[\\/]stack[\\/].*InteractionManager/, name: /^react-native-web/ },
  { importer: /react-native-web[\\/].*Animated\.js$/, name: /Animated(Flat|Section)List$/ },
];

config.resolver.resolveRequest = (context, name, platform) => {
  const isUnused = unusedInBrowsers.some(
    (unused) => unused.name.test(name) && unused.importer.test(context.originModulePath),
  );
  return isUnused ? { type: 'empty' } : context.resolveRequest(context, name, platform);
};

module.exports = config;
