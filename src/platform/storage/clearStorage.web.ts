import AsyncStorage from '@react-native-async-storage/async-storage';

/** In the browser the simulated phone keeps its own state in the same place, and must outlive it. */
const PHONE_PREFIX = 'phone/';

export async function clearStorage(): Promise<void> {
  const keys = await AsyncStorage.getAllKeys();
  await AsyncStorage.multiRemove(keys.filter((key) => !key.startsWith(PHONE_PREFIX)));
}
