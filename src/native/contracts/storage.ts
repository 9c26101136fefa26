import type { Session } from '@/network/wire/session';

/** The platform's credential store: one record for each service name. */
export interface SecureStorage {
  set: (service: string, username: string, secret: string) => Promise<void>;
  get: (service: string) => Promise<SecureRecord | null>;
  /** Answers whether the store confirmed. */
  delete: (service: string) => Promise<boolean>;
  services: () => Promise<string[]>;
}

export interface SecureRecord {
  username: string;
  secret: string;
}

/** Android: encrypted texts by key, for when the credential store fails. Writes answer success. */
export interface EncryptedStorage {
  setItem: (key: string, text: string) => Promise<boolean>;
  getItem: (key: string) => Promise<string | null>;
  removeItem: (key: string) => Promise<boolean>;
  clear: () => Promise<boolean>;
}

/**
 * Android: the native side's own copy of the session, for its work while the app is closed. The
 * session holds tokens, so the module keeps it enciphered.
 */
export interface AuthModule {
  /**
   * JSON text of the session handed over last; null for none. Each start of the app waits for it, and
   * takes it before its own copy: it must never be older than the last call of `syncSession`.
   */
  getSession: () => Promise<string | null>;
  /** Also at a logout, with a session that has `isLoggedIn` false and no tokens. Answers when it is kept. */
  syncSession: (session: Session) => Promise<void>;
  /**
   * Whether other apps may offer this one for UPI payments. The module brings an alias of the app's
   * screen that takes "upi" addresses, and has it off until the first call.
   */
  setUpiAlias: (isEnabled: boolean) => Promise<void>;
}

/** iOS: the platform's user defaults, which native code reads too. The value comes first. */
export interface UserDefaultsModule {
  setBool: (value: boolean, key: string) => Promise<void>;
  setString: (value: string, key: string) => Promise<void>;
  getBool: (key: string) => Promise<boolean | null>;
  getString: (key: string) => Promise<string | null>;
  removeValue: (key: string) => Promise<void>;
}

/** The app's folder of files that the system may delete. */
export interface CacheFolder {
  /** Writes Base64 content as a file, in place of one of the same name; answers its address. */
  writeFile: (name: string, content: string) => Promise<string>;
}

/** Files that the user keeps. Each call rejects when its work wasn't done. */
export interface Documents {
  /** Writes Base64 content into the app's own folder, in place of a file of the name; answers its path. */
  write: (name: string, content: string) => Promise<string>;
  /** Android: copies a file into a folder among the phone's downloads, where the user finds it. */
  copyToDownloads: (path: string, folder: string, mimeType: string) => Promise<void>;
  /** Android: another app shows the file. */
  openInViewer: (path: string, mimeType: string) => Promise<void>;
}
