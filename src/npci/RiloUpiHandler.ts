import {
  CLChallengeType,
  UPILiteBoundStatus,
  type ChallengeAnswer,
} from '@/native/contracts/npciLibrary';
import type { BindingSmsAnswer } from '@/native/contracts/sms';
import { nativeModule } from '@/native/nativeModule';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait, NoAnswer } from '@/platform/async';
import { errorText } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { deleteCLChallengeStore, updateCLChallengeStore, type CLChallenge } from './CLContextSlice';
import {
  getLiteEventParams,
  triggerUPILifecycleEvent,
  triggerUPILiteLifeCycleEvent,
} from './npciEvents';
import { deleteNPCIToken } from './storedCredentials';

const library = nativeModule('RiloUpiHandlerModule');

/** The library's answer to whether a wallet is bound on this device. */
export interface UPILiteBoundDetail {
  status: UPILiteBoundStatus;
  syncRequired: boolean;
  isBound: boolean;
}

/** The app's calls to the NPCI Common Library, and the SMS that binds the device. */
export const RiloUpiHandler = {
  /** Opens the library's PIN page. The result arrives as events. */
  getCLCredentials: isIOS ? library.getCredential : library.getCredentialInSameTask,
  getChallengeFromCL,

  /** This has a time limit, because later answers of the server that bring a token wait for it. */
  registerApp: (mobileNumber: string, npciToken: string): Promise<boolean> =>
    limitWait(library.registerApp(mobileNumber, npciToken)),

  // The calls for the wallet have time limits too, because its steps run one after another, and the
  // handling of the server's answers waits for some of them.

  async isUPILiteSupported(): Promise<boolean> {
    const isSupported = await limitWait(library.isUPILiteSupported());
    const detail = `isUPILiteSupported: ${JSON.stringify(isSupported)}`;
    reportLite(EVENT_TYPE.UPI_LITE_LITE_SUPPORTED, isSupported, detail);
    return isSupported;
  },

  /** An error of the library counts as "no wallet". If the library doesn't answer, this throws. */
  isUPILiteBound: (...wallet: Wallet): Promise<UPILiteBoundDetail> =>
    limitWait(readBinding(...wallet)),

  /** Returns a truthy value if the library has created the wallet. */
  async registerUPILiteOnboarding(...args: [...Wallet, xmlPayload: string]): Promise<unknown> {
    try {
      const answer: unknown = JSON.parse(
        await limitWait(library.registerUPILiteOnboarding(...args), WALLET_CHANGE_TIMEOUT),
      );
      reportLite(EVENT_TYPE.UPI_LITE_REGISTER, answer);
      return answer;
    } catch (error) {
      const text = `CL: registerUPILiteOnboarding: catch error: ${errorText(error)}`;
      reportLite(EVENT_TYPE.UPI_LITE_REGISTER, false, text);
      return false;
    }
  },

  /** In rupees. An empty text if the library has no balance, `undefined` if it can't be read. */
  async getUPILiteBalance(...wallet: Wallet): Promise<string | number | undefined> {
    try {
      const answer = await limitWait(library.getUPILiteBalance(...wallet));
      const balance: unknown = JSON.parse(answer);
      if (typeof balance !== 'string' && typeof balance !== 'number') {
        throw new TypeError('No balance');
      }
      reportLite(EVENT_TYPE.UPI_LITE_GET_BALANCE, true, `Balance: ${balance}`);
      return balance;
    } catch (error) {
      reportLite(EVENT_TYPE.UPI_LITE_GET_BALANCE, false, `Error: ${errorText(error)}`);
      return undefined;
    }
  },

  /** Returns a truthy value if the library has accepted the server's update for the wallet. */
  async registerUPILiteState(...args: [...Wallet, arpcOrRiskParams: string]): Promise<unknown> {
    const answer = await limitWait(library.registerUPILiteState(...args), WALLET_CHANGE_TIMEOUT);
    const text = `registerUPILiteState: CL result: ${String(answer)}`;
    reportLite(EVENT_TYPE.UPI_LITE_SYNC, answer, text);
    return answer;
  },

  async deregisterUPILite(...wallet: Wallet): Promise<unknown> {
    const answer = await limitWait(library.deregisterUPILite(...wallet), WALLET_CHANGE_TIMEOUT);
    reportLite(EVENT_TYPE.UPI_LITE_DEREGISTER, answer);
    return answer;
  },

  triggerSMSWithCallback(
    destinationPhoneNumber: string,
    subscriptionID: number,
    message: string,
    verifySentCheck: boolean,
  ): Promise<BindingSmsAnswer> {
    const answer = nativeModule('SMSModule').autoSend({
      destinationPhoneNumber,
      subscriptionID,
      message,
      verifySentCheck,
    });
    // On an iPhone only the user can send a message, and may take any time for that.
    return isIOS ? answer : limitWait(answer, SMS_TIMEOUT);
  },
};

/** Milliseconds. A weak network needs a lot of time, but the user is waiting behind a loader. */
const SMS_TIMEOUT = 60_000;

/** Milliseconds. If the app gave up too early, the library could still change the wallet later. */
const WALLET_CHANGE_TIMEOUT = 15_000;

type Wallet = [mobileNumber: string, deviceId: string, accountRef: string];

function reportLite(eventName: string, isSuccess: unknown, detail?: string): void {
  triggerUPILiteLifeCycleEvent(eventName, getLiteEventParams(true, isSuccess, detail));
}

async function readBinding(...wallet: Wallet): Promise<UPILiteBoundDetail> {
  try {
    const answer = JSON.parse(await library.isUPILiteBound(...wallet), syncRequiredReviver) as Omit<
      UPILiteBoundDetail,
      'isBound'
    >;
    const isBound = answer.status === UPILiteBoundStatus.BOUND;
    const detail = { ...answer, isBound };
    const text = `isUPILiteBound: ${JSON.stringify(detail)}`;
    reportLite(EVENT_TYPE.UPI_LITE_LITE_BOUND, isBound, text);
    return detail;
  } catch (error) {
    const text = `isUPILiteBound: Error ${errorText(error)}`;
    reportLite(EVENT_TYPE.UPI_LITE_LITE_BOUND, false, text);
    return { isBound: false, status: UPILiteBoundStatus.NOT_BOUND, syncRequired: false };
  }
}

/** The library sometimes sends the flag `syncRequired` as a text. */
export function syncRequiredReviver(key: string, value: unknown): unknown {
  return key === 'syncRequired' && typeof value === 'string' ? value !== 'false' : value;
}

const pendingChallenges = new Map<CLChallengeType, Promise<CLChallenge | undefined>>();

/**
 * Gets a new challenge for the server from the library, and stores it for the next requests. Each
 * challenge invalidates the one before it. So callers that ask for the same type at the same time
 * share one, and callers that want to rotate the token also use an initial challenge that is
 * pending.
 */
function getChallengeFromCL(type: CLChallengeType): Promise<CLChallenge | undefined> {
  const pending =
    pendingChallenges.get(type) ?? pendingChallenges.get(CLChallengeType.CHALLENGE_INITIAL);
  if (pending) {
    return pending;
  }
  const challenge = requestChallenge(type).finally(() => pendingChallenges.delete(type));
  pendingChallenges.set(type, challenge);
  return challenge;
}

/** The last request for a challenge. Only its answer is used, even if it exceeds the time limit. */
let lastRequest: Promise<ChallengeAnswer | null> | undefined;

async function requestChallenge(type: CLChallengeType): Promise<CLChallenge | undefined> {
  dispatch(deleteCLChallengeStore());
  const request = library.getChallenge(type);
  lastRequest = request;
  const handleAnswer = (answer: ChallengeAnswer | null) =>
    request === lastRequest ? storeChallenge(answer) : undefined;
  try {
    return await limitWait(request.then(handleAnswer));
  } catch (error) {
    if (error instanceof NoAnswer) {
      return handleAnswer(null);
    }
    throw error;
  }
}

function storeChallenge(answer: ChallengeAnswer | null): CLChallenge | undefined {
  deleteNPCIToken();
  const params = {
    challengeGeneration: answer?.challengeGenerated ?? '',
    challengeType: answer?.clChallengeType ?? '',
    challenge: answer?.clChallenge ?? '',
  };
  if (!answer?.challengeGenerated) {
    triggerUPILifecycleEvent(EVENT_TYPE.GENERATE_CHALLENGE_FAILURE, params);
    return undefined;
  }
  triggerUPILifecycleEvent(EVENT_TYPE.GENERATE_CL_CHALLENGE, params);
  // The challenge is sent as a header, which can't contain line breaks. They are removed from the
  // stored challenge too, because `upiMiddleware` compares it with the header of a refused call.
  const challenge = {
    challenge: answer.clChallenge.replace(/\s/g, ''),
    challengeType: answer.clChallengeType,
  };
  dispatch(updateCLChallengeStore(challenge));
  return challenge;
}
