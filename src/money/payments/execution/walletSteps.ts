import { getCLCredentials } from '@/money/credentials/getCLCredentials';
import { handleUpdateCLGetBalance } from '@/money/upiLite/deviceSync';
import {
  registerUPILiteOnboarding,
  registerUPILiteOnboardingCL,
} from '@/money/upiLite/serverSteps';
import type { Action, ActionParams } from '@/network/wire/action';
import type { ActionResponseContext, ResponsePageType } from '@/network/wire/answer';
import type { CredDetails, UPILiteStep } from '@/network/wire/npci';
import { getLiteEventParams, triggerUPILiteLifeCycleEvent } from '@/npci/npciEvents';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { ownEntry } from '@/platform/json';
import { askBackend } from '@/serverPages/actions/askBackend';

export type WalletStepEnd =
  /** The library may be asked for the credential. */
  | 'READY'
  | 'FAILED'
  /** The user has left the PIN page without giving a PIN. */
  | 'CANCELLED'
  /** The library could not create the wallet that was to be loaded. The user has been told. */
  | 'NOT_MADE';

/** The data that all wallet steps of one payment share. */
export interface WalletStepBasis {
  /** From the answer that asks for the payment's credential. */
  context: ActionResponseContext;
  /** Returns false once the payment has ended. Nothing more may be asked or sent then. */
  isCurrent: () => boolean;
  /** The steps that the library has already asked for during this payment. */
  handledNeeds: Set<string>;
}

/** Creates the wallet or brings it up to date, if the server wants that before the credential. */
export async function prepareWallet(basis: WalletStepBasis): Promise<WalletStepEnd> {
  const prepare = ownEntry(preparations, basis.context.type);
  return prepare ? prepare(basis) : 'READY';
}

/** Takes the step without which the library refuses to give a credential. */
export async function repairWallet(
  need: string,
  request: CredDetails,
  basis: WalletStepBasis,
): Promise<WalletStepEnd> {
  const repair = ownEntry(repairs, need);
  // A library that keeps asking for the same step would otherwise be served for ever.
  const isNew = !basis.handledNeeds.has(need);
  basis.handledNeeds.add(need);
  return repair && isNew ? repair(request, basis) : 'FAILED';
}

type Preparation = (basis: WalletStepBasis) => Promise<WalletStepEnd>;

const preparations: { readonly [Type in ResponsePageType]?: Preparation } = {
  CLIENT_REGISTER_CL_CREATE_TOPUP_ACTION: async ({ context }) =>
    (await registerUPILiteOnboardingCL(context as StepContext)) === 'SUCCESS'
      ? 'READY'
      : 'NOT_MADE',

  SYNC_LITE_ARPC_AND_CL_ACTION: async ({ context }) => {
    const arpc = libraryParams(context as StepContext)?.arpc;
    const end = arpc ? await applyUpdate(arpc) : 'READY';
    if (end === 'FAILED') {
      reportFailedSync();
    }
    return end;
  },
};

type Repair = (request: CredDetails, basis: WalletStepBasis) => Promise<WalletStepEnd>;

const repairs: Readonly<Record<string, Repair>> = {
  SYNC_REQUIRED: async ({ payerLiteAccNumber: lrn }, basis) => {
    const sync = await askForStep('KVUPI__CLIENT_INIT_SYNC_CL_ACTION', { lrn }, basis);
    return sync?.type === 'UPI_LITE_CLIENT_INIT_SYNC' ? applySync(sync) : 'FAILED';
  },

  LITE_KEYS_ROTATION_NEEDED: async ({ accountRef, mobileNumber }, basis) => {
    const params = { bankAccountUniqueId: accountRef, mobileNumber };
    const start = await askForStep('KVUPI__LITE_ROTATE_KEYS_INIT_ACTION', params, basis);
    const credDetails = start && libraryParams(start)?.credDetails;
    if (start?.type !== 'UPI_LITE_KEYS_ROTATION_INIT' || !credDetails) {
      return 'FAILED';
    }
    const credBlock = await getCLCredentials(credDetails);
    if (!credBlock) {
      return 'CANCELLED';
    }
    const rotation = await ask(withParams(start.postExecuteAction, { credBlock }), basis);
    return rotation?.type === 'UPI_LITE_KEYS_ROTATION' ? takeNewKeys(rotation, basis) : 'FAILED';
  },
};

/** Asks the server for a step. The call is the payment's `postExecuteAction` with another type. */
function askForStep(type: string, params: ActionParams, basis: WalletStepBasis) {
  const { postExecuteAction } = basis.context as StepContext;
  return ask(postExecuteAction && { ...postExecuteAction, type, params }, basis);
}

const withParams = (action: Action | undefined, params: ActionParams) =>
  action && { ...action, params: { ...action.params, ...params } };

async function ask(action: Action | undefined, { isCurrent }: WalletStepBasis) {
  const answer = action && isCurrent() ? await askBackend(action) : undefined;
  const context = answer?.data?.RESPONSE?.actionResponseContext;
  return context?.type && isCurrent() ? context : undefined;
}

async function applySync({ action }: StepContext): Promise<WalletStepEnd> {
  const arpc = textIn(action, 'arpc');
  if (!arpc) {
    reportMissing('UPI_LITE_SYNC', 'UPI_LITE_CLIENT_INIT_SYNC: ARPC not available');
    return 'FAILED';
  }
  return applyUpdate(arpc);
}

const applyUpdate = async (arpc: string): Promise<WalletStepEnd> =>
  (await handleUpdateCLGetBalance(arpc)) === 'SUCCESS' ? 'READY' : 'FAILED';

async function takeNewKeys(
  { action }: StepContext,
  { context }: WalletStepBasis,
): Promise<WalletStepEnd> {
  const credDetails = libraryParams(context as StepContext)?.credDetails;
  if (!credDetails) {
    reportMissing('UPI_LITE_REGISTER', 'credDetails not available');
    return 'FAILED';
  }
  const { mobileNumber, deviceId, accountRef } = credDetails;
  const xmlPayload = textIn(action, 'xmlPayload');
  const values = { mobileNumber, deviceId, accountRef, xmlPayload };
  const missing = Object.entries(values).flatMap(([name, value]) => (value ? [] : [name]));
  if (missing.length > 0) {
    const names = missing.map((name) => (name === 'mobileNumber' ? name : `, ${name}`));
    const detail = `UPI_LITE_KEYS_ROTATION: ${names.join('\n ')} not available`;
    reportMissing('UPI_LITE_REGISTER', detail);
    return 'FAILED';
  }
  const isMade = await registerUPILiteOnboarding(mobileNumber, deviceId, accountRef, xmlPayload);
  return isMade ? 'READY' : 'FAILED';
}

/** The fields that an answer about the wallet may have. */
interface StepContext extends UPILiteStep {
  action?: Action;
}

const libraryParams = (context: StepContext) => context.clLibraryAction?.params;

function textIn(action: Action | undefined, name: string): string | undefined {
  const value = action?.params?.[name];
  return typeof value === 'string' ? value : undefined;
}

function reportMissing(eventName: 'UPI_LITE_SYNC' | 'UPI_LITE_REGISTER', detail: string): void {
  const params = getLiteEventParams(false, false, detail);
  triggerUPILiteLifeCycleEvent(EVENT_TYPE[eventName], params);
}

function reportFailedSync(): void {
  reportEvent('UPI_LITE', EVENT_TYPE.UPI_ACTION_FAILURE, ['ALL'], {
    failureReason: 'Failed to sync upi lite balance',
  });
}
