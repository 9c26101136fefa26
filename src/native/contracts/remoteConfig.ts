/** Remote settings. All values are texts, which the app parses itself. */
export interface FirebaseRemoteConfig {
  setDefaults: (defaults: Record<string, string>) => Promise<void>;
  setMinimumFetchInterval: (milliseconds: number) => Promise<void>;
  fetchAndActivate: () => Promise<boolean>;
  /** Returns the activated remote values, and the defaults of settings that have none. */
  getAll: () => Promise<Record<string, string>>;
}

/** iOS: passes one remote setting to native code. */
export interface RemoteConfigModule {
  setMLKitConfigValue: (isEnabled: boolean) => Promise<void>;
}
