/** Remote settings as texts by key; what a text reads as is decided on this side. */
export interface FirebaseRemoteConfig {
  setDefaults: (defaults: Record<string, string>) => Promise<void>;
  setMinimumFetchInterval: (milliseconds: number) => Promise<void>;
  fetchAndActivate: () => Promise<boolean>;
  /** Activated remote values over the registered defaults. */
  getAll: () => Promise<Record<string, string>>;
}

/** iOS: hands one remote flag to native code. */
export interface RemoteConfigModule {
  setMLKitConfigValue: (isEnabled: boolean) => Promise<void>;
}
