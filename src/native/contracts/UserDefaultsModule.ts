/** iOS: the platform's user defaults, which native code reads too. The value comes first. */
export interface UserDefaultsModule {
  setBool: (value: boolean, key: string) => Promise<void>;
  setString: (value: string, key: string) => Promise<void>;
  getBool: (key: string) => Promise<boolean | null>;
  getString: (key: string) => Promise<string | null>;
  removeValue: (key: string) => Promise<void>;
}
