const { getDefaultConfig } = require('expo/metro-config');
const warnOfMissingSettings = require('./scripts/warnOfMissingSettings.cjs');
require('./editor-page/build.js');

const config = getDefaultConfig(__dirname);

config.resolver.assetExts.push('wasm');

/**
 * Modules that browsers would load although nothing here uses them: the file that imports them, and
 * their names there.
 */
const unusedInBrowsers = [
  // `Animated.FlatList` and `SectionList`, and what plays them in tests.
  [/react-native-web[\\/].*Animated\.js$/, /Animated((Flat|Section)List|Mock)$/],
  // What counts with animated values, or lets one follow another.
  [
    /react-native-web[\\/].*AnimatedImplementation\.js$/,
    /\/(Animated(DiffClamp|Modulo|Subtraction|Tracking)|DecayAnimation)$/,
  ],
  // Insets are asked for one by one (`useSafeAreaInsets`).
  [/safe-area-context[\\/]lib[\\/]module[\\/]index\.js$/, /SafeAreaView/],
  // Ids that `src/platform/random` makes, and objects of native code.
  [/expo-modules-core[\\/]build[\\/].*\.js$/, /\/(uuid(\.web)?|useReleasing\w+)$/],
  // Ready-made motions of what comes, goes and changes places.
  [/reanimated[\\/]lib[\\/]module[\\/]index\.js$/, /(layoutReanimation|screenTransition)\/index/],
  [/reanimated[\\/]lib[\\/]module[\\/]index\.js$/, /PerformanceMonitor|jestUtils/],
  [/layoutReanimation[\\/]web[\\/].*\.js$/, /\/(animation|transition)\/[A-Z]/],
  // Buttons and lists of its own, and gestures as they were written before version 3.
  [
    /gesture-handler[\\/]lib[\\/]module[\\/]index\.js$/,
    /\/(Gesture(Buttons|Components)|Pressable)$/,
  ],
  [
    /gesture-handler[\\/]lib[\\/]module[\\/]index\.js$/,
    /\/(Text|touchables|\w+Handler|gestureObjects)$/,
  ],
  [/gesture-handler[\\/]lib[\\/]module[\\/]v3[\\/]index\.js$/, /^\.\/components$/],
];

/** The same for checks that only run in development. */
const checks = [
  [/react-native-web[\\/].*StyleSheet[\\/]index\.js$/, /\/validate$/],
  [/reanimated[\\/].*JSReanimated\.js$/, /\/workletsVersion/],
];

const isUnused = (importer, name, dev) =>
  [...unusedInBrowsers, ...(dev ? [] : checks)].some(
    ([who, names]) => who.test(importer) && names.test(name),
  );

config.resolver.resolveRequest = (context, name, platform) =>
  platform === 'web' && isUnused(context.originModulePath, name, context.dev)
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

/**
 * Phones have all code at hand and run each module when something of it is first used, half of them
 * after the first screen. Browsers load no more than they need, and would only pay for the detour.
 */
config.transformer.getTransformOptions = async (_files, { platform, dev }) => {
  if (platform !== 'web' && !dev) warnOfMissingSettings(platform);
  return { transform: { experimentalImportSupport: true, inlineRequires: platform !== 'web' } };
};

module.exports = config;
