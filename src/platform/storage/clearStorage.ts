import AsyncStorage from '@react-native-async-storage/async-storage';

export function clearStorage(): Promise<void> {
  return AsyncStorage.clear();
}
