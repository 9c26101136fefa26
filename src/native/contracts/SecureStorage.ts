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
