import type { CredDetails } from '@/network/wire/npci';
import { sameText } from '@/platform/text/sameText';

/**
 * The NPCI Common Library: the app's standing with NPCI, its PIN page and the on-device wallet. The
 * native side connects to the library by itself, before the first call or with it.
 */
export interface RiloUpiHandlerModule {
  /**
   * A new challenge, which the server answers with a token. It ends the one before it, and the token
   * that was made for that.
   */
  getChallenge: (type: CLChallengeType) => Promise<ChallengeAnswer | null>;
  /**
   * Hands the library the server's token for the last challenge. Answers whether it is accepted; from
   * then on each request for a credential brings that token.
   */
  registerApp: (mobileNumber: string, npciToken: string) => Promise<boolean>;
  /**
   * iOS: has the library make a credential, for which it opens its PIN page unless the wallet pays.
   * Answers within 15 seconds, once the library has taken the request; see `RiloUpiCallback` for what
   * follows. A page that is still up from an earlier request closes without a word.
   */
  getCredential: (request: CredDetails) => Promise<void>;
  /** Android: the same. The page opens in the app's own task, so that the back key leads back here. */
  getCredentialInSameTask: (request: CredDetails) => Promise<void>;
  /** Whether the library can hold a wallet on this phone. */
  isUPILiteSupported: () => Promise<boolean>;
  /**
   * JSON text of {`status`: a `UPILiteBoundStatus`, `syncRequired`: whether the wallet needs an update
   * from the server before it pays}. The flag may be a text. A rejection counts as "no wallet".
   */
  isUPILiteBound: WalletCall<string>;
  /**
   * Makes the wallet, or gives it new keys, from what the server has sent. JSON text, truthy on success.
   * This call and the two that change the wallet below may take 15 seconds.
   */
  registerUPILiteOnboarding: WalletCall<string, [xmlPayload: string]>;
  /** In rupees, as JSON text of a number or a text; the empty text where there is no balance. */
  getUPILiteBalance: WalletCall<string>;
  /** Updates the wallet by what the server has sent; truthy when the library has accepted it. */
  registerUPILiteState: WalletCall<unknown, [arpcOrRiskParams: string]>;
  /** Removes the wallet, whose money is back at the bank by then; truthy on success. */
  deregisterUPILite: WalletCall<unknown>;
  /**
   * iOS: whether the screen is being recorded or mirrored. The app asks before anything that needs a
   * PIN, and doesn't begin it when the answer is true or fails.
   */
  isBeingRecorded: () => Promise<boolean>;
  /** iOS: covers the app, and says why, until the recording ends. */
  showBlockingView: () => Promise<void>;
}

/** `accountRef` is the server's id of the bank account that the wallet is loaded from. */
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

/** For a first token, and for one that replaces an expired token. */
export const CLChallengeType = {
  CHALLENGE_INITIAL: 'initial',
  CHALLENGE_ROTATE: 'rotate',
} as const;
export type CLChallengeType = (typeof CLChallengeType)[keyof typeof CLChallengeType];

export const UPILiteBoundStatus = { BOUND: 'BOUND', NOT_BOUND: 'NO_BIND' } as const;
export type UPILiteBoundStatus = (typeof UPILiteBoundStatus)[keyof typeof UPILiteBoundStatus];

export const RiloUpiConstants = {
  /** The one event of the library. */
  RILO_UPI_CALLBACK: 'RILO_UPI_CALLBACK',
  LIFECYCLE_STATE_STOPPED: 'stopped',
} as const;

/**
 * What an event of the library reports: the credential or why there is none, steps of the PIN page,
 * what the library has computed, and steps that the wallet needs. The app expects no INIT and no SMS
 * callback, nor one of the first type: each ends a running request as failed.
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

/** The library asks for another OTP. */
export const RiloUpiActionCallbackType = sameText('TRIGGER_OTP');

/**
 * Payload of a `RILO_UPI_CALLBACK` event; the type decides which fields are there. A request that goes
 * well is reported in this order:
 *
 * 1. CL_ARGS with `SALT`, `TRUST` and `PayInfo`
 * 2. LIFECYCLE "created" when the PIN page is up
 * 3. ACTION "TRIGGER_OTP" each time the user wants another OTP
 * 4. CREDENTIAL with `credentialResultData`, or with `error`
 * 5. LIFECYCLE "destroyed" when the page is gone, also when nothing else was reported
 *
 * The wallet pays without a page, and so without 2, 3 and 5. A refused request is reported by ERROR
 * alone, or by LITE_ERROR where the wallet needs a step first.
 */
export interface RiloUpiCallback {
  callbackType: RiloUpiCallbackType;
  /** "destroyed" once the PIN page is gone. */
  lifecycleState?: string;
  /** The credential block, which only the server can read. It goes there as it is. */
  credentialResultData?: unknown;
  /** With ACTION, who sends the OTP: "2" for the bank, "4" for Aadhaar. */
  credentialResultCode?: string;
  /**
   * "USER_ABORTED" when the user has left the page. With LITE_ERROR, the step that the wallet needs:
   * "SYNC_REQUIRED" or "LITE_KEYS_ROTATION_NEEDED". After any other error the app gets a new token.
   */
  error?: string;
  /** A `RiloUpiActionCallbackType`. */
  action?: string;
  /** The inputs that the library computed. */
  SALT?: string;
  TRUST?: string;
  PayInfo?: string;
}
