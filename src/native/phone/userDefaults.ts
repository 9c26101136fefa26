import { Settings, TurboModuleRegistry, type TurboModule } from 'react-native';
import type { UserDefaultsModule } from '../contracts/storage';

interface SettingsManager extends TurboModule {
  deleteValues: (keys: string[]) => void;
}

const set = async (value: string | boolean, key: string) => Settings.set({ [key]: value });

export const userDefaultsModule: UserDefaultsModule = {
  setBool: set,
  setString: set,
  getBool: async (key) => {
    const value: unknown = Settings.get(key);
    // After a restart, the library returns booleans as 1 and 0.
    return typeof value === 'boolean' || typeof value === 'number' ? Boolean(value) : null;
  },
  getString: async (key) => {
    const value: unknown = Settings.get(key);
    return typeof value === 'string' ? value : null;
  },
  removeValue: async (key) => {
    // This only clears the library's copy in the app. The phone ignores undefined values, so the
    // old value would be back after a restart.
    Settings.set({ [key]: undefined });
    TurboModuleRegistry.getEnforcing<SettingsManager>('SettingsManager').deleteValues([key]);
  },
};
