import { nativeModule } from '@/native/nativeModule';

/** Secrets by service name, in the platform's credential store. */
export const secureStore = nativeModule('SecureStorage');
