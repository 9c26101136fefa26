/**
 * Runs the Expo command line without network requests to Expo and without changes to the project's
 * files. Builds are local ones, which use the development backend, unless the caller sets
 * EXPO_PUBLIC_ENVIRONMENT.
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
