import type { CredDetails } from '@/network/wire/npci';
import { sameText } from '@/platform/text/sameText';

/**
 * The NPCI Common Library. It registers the app with NPCI, shows the page for the UPI PIN, and
 * contains the on-device wallet. Native code connects to the library by itself, at the first call
 * or before it.
 */
export interface RiloUpiHandlerModule {
  /**
   * Returns a new challenge, which the server answers with a token. The previous challenge and its
   * token are no longer valid then.
   */
  getChallenge: (type: CLChallengeType) => Promise<ChallengeAnswer | null>;
  /**
   * Passes the server's token for the last challenge to the library. Returns whether the library
   * accepts it. From then on, each request for a credential contains this token.
   */
  registerApp: (mobileNumber: string, npciToken: string) => Promise<boolean>;
  /**
   * iOS: requests a credential from the library, which opens its PIN page unless the wallet pays.
   * Resolves within 15 seconds, when the library has accepted the request. `RiloUpiCallback`
   * describes the events that follow. If the page of an earlier request is still open, it closes
   * without an event.
   */
  getCredential: (request: CredDetails) => Promise<void>;
  /**
   * Android: the same. The page opens in the app's own task, so that the back key returns to the
   * app.
   */
  getCredentialInSameTask: (request: CredDetails) => Promise<void>;
  /** Whether this phone can have an on-device wallet. */
  isUPILiteSupported: () => Promise<boolean>;
  /**
   * Returns a JSON record with `status`, a `UPILiteBoundStatus`, and `syncRequired`, which tells
   * whether the wallet needs an update from the server before it can pay. The flag may be a text.
   * If the call rejects, the app assumes that there is no wallet.
   */
  isUPILiteBound: WalletCall<string>;
  /**
   * Creates the wallet or renews its keys, with data from the server. Returns JSON text that is
   * truthy on success. This call and the two below that change the wallet may take 15 seconds.
   */
  registerUPILiteOnboarding: WalletCall<string, [xmlPayload: string]>;
  /**
   * Returns the balance in rupees, as JSON text of a number or a text. It is an empty text if there
   * is no balance.
   */
  getUPILiteBalance: WalletCall<string>;
  /**
   * Updates the wallet with data from the server. Returns a truthy value if the library has
   * accepted it.
   */
  registerUPILiteState: WalletCall<unknown, [arpcOrRiskParams: string]>;
  /**
   * Deletes the wallet after its money was returned to the bank. Returns a truthy value on success.
   */
  deregisterUPILite: WalletCall<unknown>;
  /**
   * iOS: whether the screen is being recorded or mirrored. The app calls this before every action
   * that needs a PIN. If it returns true or fails, the action isn't started.
   */
  isBeingRecorded: () => Promise<boolean>;
  /** iOS: covers the app until the recording ends. The cover tells the reason. */
  showBlockingView: () => Promise<void>;
}

/** `accountRef` is the server's id for the bank account from which the wallet is loaded. */
type WalletCall<Result, More extends unknown[] = []> = (
  mobileNumber: string,
  deviceId: string,
  accountRef: string,
  ...more: More
) => Promise<Result>;

export interface ChallengeAnswer {
  challengeGenerated: boolean;
  clChallenge: string;
  clChallengeType: string;
}

/** "initial" is for the first token, and "rotate" for one that replaces an expired token. */
export const CLChallengeType = {
  CHALLENGE_INITIAL: 'initial',
  CHALLENGE_ROTATE: 'rotate',
} as const;
export type CLChallengeType = (typeof CLChallengeType)[keyof typeof CLChallengeType];

export const UPILiteBoundStatus = { BOUND: 'BOUND', NOT_BOUND: 'NO_BIND' } as const;
export type UPILiteBoundStatus = (typeof UPILiteBoundStatus)[keyof typeof UPILiteBoundStatus];

export const RiloUpiConstants = {
  /** The only event of the library. */
  RILO_UPI_CALLBACK: 'RILO_UPI_CALLBACK',
  LIFECYCLE_STATE_STOPPED: 'stopped',
} as const;

/**
 * The types of the library's events. They report the credential or why there is none, the steps of
 * the PIN page, values that the library has computed, and steps that the wallet needs. The app
 * doesn't expect the INIT and SMS types, nor the first one. If one of them arrives, the app treats
 * the running request as failed.
 */
export const RiloUpiCallbackType = sameText(
  'RILO_UPI_CALLBACK',
  'RILO_UPI_INIT_CALLBACK',
  'RILO_UPI_ACTION_CALLBACK',
  'RILO_UPI_ERROR_CALLBACK',
  'RILO_UPI_CREDENTIAL_CALLBACK',
  'RILO_UPI_SMS_CALLBACK',
  'RILO_UPI_LIFECYCLE_CALLBACK',
  'RILO_UPI_CL_ARGS_CALLBACK',
  'RILO_UPI_LITE_ERROR_CALLBACK',
);
export type RiloUpiCallbackType = keyof typeof RiloUpiCallbackType;

/** The library asks the app for another OTP. */
export const RiloUpiActionCallbackType = sameText('TRIGGER_OTP');

/**
 * The payload of a `RILO_UPI_CALLBACK` event. Its fields depend on the type. The events of a
 * request arrive in this order:
 *
 * 1. CL_ARGS with `SALT`, `TRUST` and `PayInfo`
 * 2. LIFECYCLE "created" when the PIN page is open
 * 3. ACTION "TRIGGER_OTP" each time that the user wants another OTP
 * 4. CREDENTIAL with `credentialResultData` or with `error`
 * 5. LIFECYCLE "destroyed" when the page has closed, even if no CREDENTIAL was reported
 *
 * The wallet pays without a PIN page, so the events 2, 3 and 5 are missing then. If the library
 * refuses a request, the only event is ERROR or, if the wallet needs a step first, LITE_ERROR.
 */
export interface RiloUpiCallback {
  callbackType: RiloUpiCallbackType;
  /** "created" when the PIN page has opened, and "destroyed" when it has closed. */
  lifecycleState?: string;
  /** The credential block. Only the server can read it, and the app passes it on unchanged. */
  credentialResultData?: unknown;
  /** Tells in ACTION events who sends the OTP: "2" for the bank, "4" for Aadhaar. */
  credentialResultCode?: string;
  /**
   * "USER_ABORTED" if the user has left the page. In LITE_ERROR events, this is the step that the
   * wallet needs: "SYNC_REQUIRED" or "LITE_KEYS_ROTATION_NEEDED". After any other error, the app
   * requests a new token.
   */
  error?: string;
  /** A `RiloUpiActionCallbackType`. */
  action?: string;
  // The library has computed the three values below.
  SALT?: string;
  TRUST?: string;
  PayInfo?: string;
}
