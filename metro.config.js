const { getDefaultConfig } = require('expo/metro-config');
require('./editor-page/build.js');

const config = getDefaultConfig(__dirname);

config.resolver.assetExts.push('wasm');

// The list views that hang on Animated don't exist in browsers: Animated.FlatList and SectionList.
const isUnusedInBrowsers = (importer, name) =>
  /react-native-web[\\/].*Animated\.js$/.test(importer) && /Animated(Flat|Section)List$/.test(name);

config.resolver.resolveRequest = (context, name, platform) =>
  isUnusedInBrowsers(context.originModulePath, name)
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

module.exports = config;
