import AsyncStorage from '@react-native-async-storage/async-storage';

import { clearStorage } from './clearStorage';

/** The app's small persistent texts by key. Every call may fail: the phone's disk may be full. */
export const keyValueStore = {
  get: (key: string): Promise<string | null> => AsyncStorage.getItem(key),
  set: (key: string, text: string): Promise<void> => AsyncStorage.setItem(key, text),
  remove: (key: string): Promise<void> => AsyncStorage.removeItem(key),
  clearAll: (): Promise<void> => clearStorage(),
};
