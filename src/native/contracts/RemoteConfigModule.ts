/** iOS: hands one remote flag to native code. */
export interface RemoteConfigModule {
  setMLKitConfigValue: (isEnabled: boolean) => Promise<void>;
}
