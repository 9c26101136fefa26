/** Android: encrypted texts by key, for when the credential store fails. Writes answer success. */
export interface EncryptedStorage {
  setItem: (key: string, text: string) => Promise<boolean>;
  getItem: (key: string) => Promise<string | null>;
  removeItem: (key: string) => Promise<boolean>;
  clear: () => Promise<boolean>;
}
