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

/** Whether a wallet is bound on this device, as far as the library could tell. */
export interface UPILiteBoundDetail {
  status: UPILiteBoundStatus;
  syncRequired: boolean;
  isBound: boolean;
}

/** The one gate to the NPCI Common Library, and to the SMS that binds the device. */
export const RiloUpiHandler = {
  /** Opens the library's PIN page; what comes of it arrives as events. */
  getCLCredentials: isIOS ? library.getCredential : library.getCredentialInSameTask,
  getChallengeFromCL,

  /** The answers that bring a token queue behind it. */
  registerApp: (mobileNumber: string, npciToken: string): Promise<boolean> =>
    limitWait(library.registerApp(mobileNumber, npciToken)),

  // Steps of the wallet run one after another, and answers of the server wait for some of them.

  async isUPILiteSupported(): Promise<boolean> {
    const isSupported = await limitWait(library.isUPILiteSupported());
    const detail = `isUPILiteSupported: ${JSON.stringify(isSupported)}`;
    reportLite(EVENT_TYPE.UPI_LITE_LITE_SUPPORTED, isSupported, detail);
    return isSupported;
  },

  /** A failure counts as no wallet; silence says nothing of it, and fails the caller. */
  isUPILiteBound: (...wallet: Wallet): Promise<UPILiteBoundDetail> =>
    limitWait(readBinding(...wallet)),

  /** Truthy when the library has made the wallet. */
  async registerUPILiteOnboarding(...args: [...Wallet, xmlPayload: string]): Promise<unknown> {
    try {
      const answer: unknown = JSON.parse(
        await limitWait(library.registerUPILiteOnboarding(...args), CHANGED_WITHIN),
      );
      reportLite(EVENT_TYPE.UPI_LITE_REGISTER, answer);
      return answer;
    } catch (error) {
      const text = `CL: registerUPILiteOnboarding: catch error: ${errorText(error)}`;
      reportLite(EVENT_TYPE.UPI_LITE_REGISTER, false, text);
      return false;
    }
  },

  /** In rupees; the empty text where the library has none, nothing when it can't be read. */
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

  /** Truthy when the library took over what the server sent. */
  async registerUPILiteState(...args: [...Wallet, arpcOrRiskParams: string]): Promise<unknown> {
    const answer = await limitWait(library.registerUPILiteState(...args), CHANGED_WITHIN);
    const text = `registerUPILiteState: CL result: ${String(answer)}`;
    reportLite(EVENT_TYPE.UPI_LITE_SYNC, answer, text);
    return answer;
  },

  async deregisterUPILite(...wallet: Wallet): Promise<unknown> {
    const answer = await limitWait(library.deregisterUPILite(...wallet), CHANGED_WITHIN);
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
    // An iPhone lets nobody but its user send a message, who may take their time.
    return isIOS ? answer : limitWait(answer, SMS_SENT_WITHIN);
  },
};

/** Milliseconds; a weak network takes long, and the user waits behind a loader. */
const SMS_SENT_WITHIN = 60_000;

/** Milliseconds; a change that is given up too early leaves the app behind the library. */
const CHANGED_WITHIN = 15_000;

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

/** The library writes the flag `syncRequired` as a text at times. */
export function syncRequiredReviver(key: string, value: unknown): unknown {
  return key === 'syncRequired' && typeof value === 'string' ? value !== 'false' : value;
}

const askedFor = new Map<CLChallengeType, Promise<CLChallenge | undefined>>();

/**
 * A new challenge for the server, kept for the coming requests. Each challenge ends the one before
 * it, so those who ask for the same kind at the same time share one. An initial one serves those who
 * want to rotate the token as well.
 */
function getChallengeFromCL(type: CLChallengeType): Promise<CLChallenge | undefined> {
  const earlier = askedFor.get(type) ?? askedFor.get(CLChallengeType.CHALLENGE_INITIAL);
  if (earlier) {
    return earlier;
  }
  const asked = askForChallenge(type).finally(() => askedFor.delete(type));
  askedFor.set(type, asked);
  return asked;
}

/** What the library was asked last. An answer counts, however late, until the next question. */
let lastQuestion: Promise<ChallengeAnswer | null> | undefined;

async function askForChallenge(type: CLChallengeType): Promise<CLChallenge | undefined> {
  dispatch(deleteCLChallengeStore());
  const question = library.getChallenge(type);
  lastQuestion = question;
  const take = (answer: ChallengeAnswer | null) =>
    question === lastQuestion ? takeChallenge(answer) : undefined;
  try {
    return await limitWait(question.then(take));
  } catch (error) {
    if (error instanceof NoAnswer) {
      return take(null);
    }
    throw error;
  }
}

function takeChallenge(answer: ChallengeAnswer | null): CLChallenge | undefined {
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
  // It travels as a header, which takes no line breaks; a refused one is told by its text.
  const challenge = {
    challenge: answer.clChallenge.replace(/\s/g, ''),
    challengeType: answer.clChallengeType,
  };
  dispatch(updateCLChallengeStore(challenge));
  return challenge;
}
