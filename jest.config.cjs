// Dates must come out the same on every machine, and as most users see them.
process.env.TZ ??= 'Asia/Kolkata';

const preset = require('jest-expo/android/jest-preset');

/** Packages that ship modern modules, beside those that the preset's own list passes to Babel. */
const modernPackages = [
  '@noble',
  '@reduxjs',
  '@shopify',
  'github-slugger',
  'hono',
  'immer',
  'lottie-react-native',
  'marked',
  'qr',
  'react-redux',
];

/** @type {import('jest').Config} */
const config = {
  ...preset,
  roots: ['<rootDir>/src', '<rootDir>/backend'],
  testMatch: ['**/*.test.ts', '**/*.test.tsx'],
  testTimeout: 30_000,
  resolver: 'react-native-reanimated/jest/resolver.js',
  setupFiles: [...preset.setupFiles, '<rootDir>/src/testing/setup.ts'],
  moduleNameMapper: {
    // The simulated phone answers in place of the native modules.
    '^(\\.|\\.\\.|@/native|(\\.\\./)+native)/platformLookup$':
      '<rootDir>/src/native/platformLookup.web.ts',
    '^(\\.|\\.\\.)/surroundings$': '<rootDir>/src/native/simulated/surroundings.web.ts',
    '^@/native/CameraView$': '<rootDir>/src/native/simulated/CameraView.tsx',
    ...preset.moduleNameMapper,
  },
  transform: {
    ...preset.transform,
    '\\.(lottie|wasm)$': 'jest-expo/src/preset/assetFileTransformer.js',
  },
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(?!(', `(?!(${modernPackages.join('|')}|`),
  ),
};
// One project only: its name before each result and the chooser of projects would tell nothing.
delete config.displayName;
delete config.watchPlugins;

module.exports = config;
