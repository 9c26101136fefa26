import { parseOr } from '@/platform/json/parseOr';
import { withDefaults } from '@/platform/json/withDefaults';
import { currentState } from '@/platform/store/storeRef';
import type { RemoteValue } from './remoteValue';
import { settingDefaults, type SettingDefaults } from './settingDefaults';

type Key = keyof SettingDefaults;
type KeyOf<Value> = { [K in Key]: SettingDefaults[K] extends Value ? K : never }[Key];

/** The value in force; none before the first load and for keys that the service does not hold. */
export function settingValue(key: Key): RemoteValue | undefined {
  return currentState()?.RemoteConfig.configStore[key];
}

// Each of these makes a getter that reads the value in force at every call, and answers the
// built-in one where there is none that can be read.

export function jsonSetting<K extends Key>(key: K): () => SettingDefaults[K] {
  return () => parseOr(settingValue(key)?.asString(), settingDefaults[key]);
}

/** For a record whose every field has a built-in value: the remote one may lack some. */
export function recordSetting<K extends KeyOf<object>>(key: K): () => SettingDefaults[K] {
  return () =>
    withDefaults(parseOr(settingValue(key)?.asString(), undefined), settingDefaults[key]);
}

export function flagSetting(key: KeyOf<boolean>): () => boolean {
  return () => settingValue(key)?.asBoolean() ?? settingDefaults[key];
}

export function textSetting(key: KeyOf<string>): () => string {
  return () => settingValue(key)?.asString() ?? settingDefaults[key];
}

export function numberSetting(key: KeyOf<number>): () => number {
  return () => settingValue(key)?.asNumber() ?? settingDefaults[key];
}
