/**
 * The Expo command line, kept from calling home and from changing files of the project. What it
 * builds meets the development backend, unless the caller names another environment.
 */
import { createRequire } from 'node:module';

Object.assign(process.env, {
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  EXPO_NO_DEPENDENCY_VALIDATION: '1',
  EXPO_NO_TYPESCRIPT_SETUP: '1',
  EXPO_NO_GIT_STATUS: '1',
});

process.env.EXPO_PUBLIC_ENVIRONMENT ??= 'local';

createRequire(import.meta.url)('expo/bin/cli');
