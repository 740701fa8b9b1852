const { existsSync } = require('node:fs');
const preset = require('jest-expo/jest-preset');
const phoneProject = require('./tests/phone/project.cjs');

// Jest leaves what a machine is set to, and React can't be tested as in production.
process.env.NODE_ENV = 'test';

// Metro makes this page, and tests may come before it.
if (!existsSync(`${__dirname}/assets/editor/editor.html`)) require('./editor-page/build.js');

// Packages that ship untranspiled modules beyond those that the preset knows.
const alsoTransformed = ['@shopify/flash-list', 'yoga-layout'];

const shared = {
  setupFilesAfterEnv: ['<rootDir>/jest.errors.js', '<rootDir>/jest.taps.js'],
  resolver: 'react-native-reanimated/jest/resolver.js',
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/src/$1' },
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(?!(', `(?!(${alsoTransformed.join('|')}|`),
  ),
};

const unitTests = {
  ...shared,
  displayName: 'unit',
  preset: 'jest-expo',
  roots: ['<rootDir>/src', '<rootDir>/editor-page', '<rootDir>/demo-site', '<rootDir>/tests/soak'],
  testMatch: ['**/*.test.{ts,tsx}'],
  setupFiles: ['./jest.setup.js', 'react-native-gesture-handler/jestSetup.js'],
};

module.exports = {
  // The first test of a file also waits for React Native to load, on a busy machine for long.
  testTimeout: 30_000,
  projects: [unitTests, phoneProject('android', shared), phoneProject('ios', shared)],
};
