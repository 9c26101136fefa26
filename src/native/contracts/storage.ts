import type { Session } from '@/network/wire/session';

/** The system's credential store. It has one record for each service name. */
export interface SecureStorage {
  set: (service: string, username: string, secret: string) => Promise<void>;
  get: (service: string) => Promise<SecureRecord | null>;
  /** Returns whether the store has confirmed the deletion. */
  delete: (service: string) => Promise<boolean>;
  services: () => Promise<string[]>;
}

export interface SecureRecord {
  username: string;
  secret: string;
}

/**
 * Android: a store of encrypted texts, which is used if the credential store fails. Calls that
 * change it return whether that worked.
 */
export interface EncryptedStorage {
  setItem: (key: string, text: string) => Promise<boolean>;
  getItem: (key: string) => Promise<string | null>;
  removeItem: (key: string) => Promise<boolean>;
  clear: () => Promise<boolean>;
}

/**
 * Android: keeps a copy of the session for native code that runs while the app is closed. The
 * session contains tokens, so the module has to encrypt it.
 */
export interface AuthModule {
  /**
   * Returns the session of the last `syncSession` as JSON text, or null. Each start of the app
   * waits for this session, and prefers it to the app's own copy, so it must never be outdated.
   */
  getSession: () => Promise<string | null>;
  /**
   * Resolves when the session is stored. After a logout, it has no tokens, and `isLoggedIn` is
   * false.
   */
  syncSession: (session: Session) => Promise<void>;
  /**
   * Sets whether other apps may offer this one for UPI payments. The module contains an alias of
   * the app's activity that opens "upi" links. The alias is turned off until the first call.
   */
  setUpiAlias: (isEnabled: boolean) => Promise<void>;
}

/**
 * iOS: the system's user defaults, which native code also reads. The value is the first parameter.
 */
export interface UserDefaultsModule {
  setBool: (value: boolean, key: string) => Promise<void>;
  setString: (value: string, key: string) => Promise<void>;
  getBool: (key: string) => Promise<boolean | null>;
  getString: (key: string) => Promise<string | null>;
  removeValue: (key: string) => Promise<void>;
}

/** The app's cache folder, whose files the system may delete. */
export interface CacheFolder {
  /**
   * Writes Base64 content to a file, which replaces one with the same name. Returns the file's
   * address.
   */
  writeFile: (name: string, content: string) => Promise<string>;
}

/** Files for the user to keep. */
export interface Documents {
  /**
   * Writes Base64 content to a file in the app's own folder, which replaces one with the same name.
   * Returns its path.
   */
  write: (name: string, content: string) => Promise<string>;
  /** Android: copies a file to a folder in the phone's downloads, where the user can find it. */
  copyToDownloads: (path: string, folder: string, mimeType: string) => Promise<void>;
  /** Android: opens the file in another app. */
  openInViewer: (path: string, mimeType: string) => Promise<void>;
}
