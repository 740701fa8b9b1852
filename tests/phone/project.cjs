const SOURCES = '\\.[jt]sx?$';

/** The tests of this folder, with the files of the app that `system` gets. */
module.exports = (system, { moduleNameMapper, ...shared }) => {
  // Jest takes these two for the whole run only.
  const { passWithNoTests, watchPlugins, ...preset } = require(`jest-expo/${system}/jest-preset`);
  const [transformer, { caller }] = preset.transform[SOURCES];
  const options = { caller, configFile: require.resolve('./babel.config.cjs') };
  return {
    ...preset,
    ...shared,
    displayName: system,
    rootDir: `${__dirname}/../..`,
    roots: ['<rootDir>/tests/phone'],
    testMatch: ['**/*.test.ts'],
    // What stand-ins were called with would fill the memory of a small machine by the end.
    clearMocks: true,
    transform: { ...preset.transform, [SOURCES]: [transformer, options] },
    moduleNameMapper: { ...preset.moduleNameMapper, ...moduleNameMapper },
    setupFiles: [
      ...preset.setupFiles,
      'react-native-gesture-handler/jestSetup.js',
      '@shopify/flash-list/jestSetup.js',
    ],
  };
};
