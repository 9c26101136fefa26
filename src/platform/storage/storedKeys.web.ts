import AsyncStorage from '@react-native-async-storage/async-storage';
import { PHONE_MEMORY_PREFIX } from '@/native/simulated/phoneMemory';

/** In the browser the simulated phone's memory lies in the same place, and outlives the app's. */
export async function storedKeys(): Promise<readonly string[]> {
  const keys = await AsyncStorage.getAllKeys();
  return keys.filter((key) => !key.startsWith(PHONE_MEMORY_PREFIX));
}
