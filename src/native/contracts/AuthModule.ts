import type { Session } from '@/network/wire/Session';

/**
 * Android: the native side's own copy of the session, for its work while the app is closed. The
 * session holds tokens, so the module keeps it enciphered.
 */
export interface AuthModule {
  /** JSON text of the session handed over last. */
  getSession: () => Promise<string | null>;
  syncSession: (session: Session) => Promise<void>;
  /**
   * Whether other apps may offer this one for UPI payments. The module brings an alias of the app's
   * screen that takes "upi" addresses, and has it off until the first call.
   */
  setUpiAlias: (isEnabled: boolean) => Promise<void>;
}
