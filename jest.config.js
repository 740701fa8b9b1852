const preset = require('jest-expo/jest-preset');

// Packages that ship untranspiled modules beyond those that the preset knows.
const alsoTransformed = ['@shopify/flash-list'];

module.exports = {
  // The first test of a file also waits for React Native to load, on a busy machine for long.
  testTimeout: 30_000,
  preset: 'jest-expo',
  roots: ['<rootDir>/src', '<rootDir>/demo-site', '<rootDir>/tests'].filter((root) =>
    require('node:fs').existsSync(root.replace('<rootDir>', __dirname)),
  ),
  testMatch: ['**/*.test.{ts,tsx}'],
  resolver: 'react-native-reanimated/jest/resolver.js',
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  setupFiles: ['./jest.setup.js', 'react-native-gesture-handler/jestSetup.js'],
  setupFilesAfterEnv: ['./jest.errors.js'],
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(?!(', `(?!(${alsoTransformed.join('|')}|`),
  ),
};
