import AsyncStorage from '@react-native-async-storage/async-storage';
import { PHONE_MEMORY_PREFIX } from '@/native/simulated/phoneMemory';

/**
 * In a browser, the simulated phone keeps its memory in the same storage. Its keys are left out
 * here, because it has to keep its memory when the app clears its own data.
 */
export async function storedKeys(): Promise<readonly string[]> {
  const keys = await AsyncStorage.getAllKeys();
  return keys.filter((key) => !key.startsWith(PHONE_MEMORY_PREFIX));
}
