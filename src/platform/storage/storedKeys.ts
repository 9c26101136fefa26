/*
 * Lists every key in AsyncStorage, with none left out.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';

export async function storedKeys(): Promise<readonly string[]> {
  return AsyncStorage.getAllKeys();
}
