import type { Session } from '@/network/wire/Session';

/** Android: the native side's own copy of the session, for its work while the app is closed. */
export interface AuthModule {
  /** JSON text of the session handed over last. */
  getSession: () => Promise<string | null>;
  syncSession: (session: Session) => Promise<void>;
  /** Whether other apps may offer this one for UPI payments. */
  setUpiAlias: (isEnabled: boolean) => Promise<void>;
}
