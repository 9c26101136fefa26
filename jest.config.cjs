// Tests of dates need the same time zone on every machine. Most users live in this one.
process.env.TZ ??= 'Asia/Kolkata';

const preset = require('jest-expo/android/jest-preset');
// The app's build uses the React Compiler, which decides what is drawn again.
preset.transform['\\.[jt]sx?$'][1].caller.supportsReactCompiler = true;

/** Packages that Babel has to transform, in addition to those in the preset's own list. */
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
    // Tests have no native modules, so the simulated phone takes their place.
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
// There is only one project. Jest needn't print its name before each result or offer to select
// projects.
delete config.displayName;
delete config.watchPlugins;

module.exports = config;
