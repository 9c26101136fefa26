import type { CredDetails } from '@/network/wire/npci';
import { sameText } from '@/platform/text/sameText';

/** The NPCI Common Library: the app's standing with NPCI, its PIN page and the on-device wallet. */
export interface RiloUpiHandlerModule {
  getChallenge: (type: CLChallengeType) => Promise<ChallengeAnswer | null>;
  /** Whether the library accepts the server's answer to its challenge. */
  registerApp: (mobileNumber: string, npciToken: string) => Promise<boolean>;
  /** Opens the PIN page on iOS; what comes of it is told by `RILO_UPI_CALLBACK` events. */
  getCredential: (request: CredDetails) => Promise<void>;
  /** The same on Android. */
  getCredentialInSameTask: (request: CredDetails) => Promise<void>;
  isUPILiteSupported: () => Promise<boolean>;
  /** JSON text of {`status`, `syncRequired`}; the flag may be a text. */
  isUPILiteBound: WalletCall<string>;
  /** JSON text, truthy on success. */
  registerUPILiteOnboarding: WalletCall<string, [xmlPayload: string]>;
  /** JSON text of a number or a text. */
  getUPILiteBalance: WalletCall<string>;
  /** Truthy when accepted, like the next one. */
  registerUPILiteState: WalletCall<unknown, [arpcOrRiskParams: string]>;
  deregisterUPILite: WalletCall<unknown>;
  /** iOS: whether the screen is being recorded, and a cover for it. */
  isBeingRecorded: () => Promise<boolean>;
  showBlockingView: () => Promise<void>;
}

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

/** What an event of the library reports. */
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

/** Payload of a `RILO_UPI_CALLBACK` event; the type decides which fields are there. */
export interface RiloUpiCallback {
  callbackType: RiloUpiCallbackType;
  /** "destroyed" once the PIN page is gone. */
  lifecycleState?: string;
  /** The credential block, which only the server can read. */
  credentialResultData?: unknown;
  credentialResultCode?: string;
  error?: string;
  action?: string;
  /** The inputs that the library computed. */
  SALT?: string;
  TRUST?: string;
  PayInfo?: string;
}
