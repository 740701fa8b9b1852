const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

config.resolver.assetExts.push('wasm');

// The list views that hang on Animated don't exist in browsers: Animated.FlatList and SectionList.
const isUnusedInBrowsers = (importer, name) =>
  /react-native-web[\\/].*Animated\.js$/.test(importer) && /Animated(Flat|Section)List$/.test(name);

const expoUuid = path.join('expo-modules-core', 'build', 'uuid', 'uuid.web.js');
const ownUuid = path.join(__dirname, 'src/platform/expoUuid.ts');

config.resolver.resolveRequest = (context, name, platform) => {
  if (isUnusedInBrowsers(context.originModulePath, name)) return { type: 'empty' };
  const found = context.resolveRequest(context, name, platform);
  const isExpoUuid = found.type === 'sourceFile' && found.filePath.endsWith(expoUuid);
  return isExpoUuid ? { type: 'sourceFile', filePath: ownUuid } : found;
};

module.exports = config;
