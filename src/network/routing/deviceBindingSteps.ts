import { CLChallengeType } from '@/native/contracts/npciLibrary';
import type { Attributes } from '@/native/contracts/outsideServices';
import type { BindingSmsAnswer } from '@/native/contracts/sms';
import { resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionResponseContext } from '@/network/wire/answer';
import { RiloUpiHandler } from '@/npci/RiloUpiHandler';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { unawaited } from '@/platform/async';
import { now } from '@/platform/chance';
import type { SimCardData, SimRecord } from '@/platform/device/simCards';
import { errorText } from '@/platform/json';
import { fetchDeviceBindingValidSIMConfig } from '@/platform/remoteConfig/getters';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import { currentState, dispatch } from '@/platform/storeRef';
import { isAndroid } from '@/platform/system/platform';
import { sameText } from '@/platform/text/sameText';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { fetchStateORStoreSession, watchForReset } from '@/session/session';
import { navigateToScreen } from './navigateToScreen';

type SendMessage = ActionResponseContext<'CLIENT_SEND_MESSAGE'>;

/** Sends the SMS that proves to the bank which SIM card is in this phone. */
export async function deviceBindingSms(message: SendMessage): Promise<void> {
  const { subscriptionId, readMessageFromInbox } = message;
  if (isAndroid && !subscriptionId) {
    return;
  }
  const start = now();
  // Sending may take a minute, and the user may sign out meanwhile.
  const hasUserLeft = watchForReset();
  const fail = (failureReason: string, result?: BindingSmsAnswer) => {
    if (!hasUserLeft()) {
      smsFailed(message, { ...result, failureReason, elapsedTime: now() - start });
    }
  };
  reportEvent('SMS_EVENT', EVENT_TYPE.DEVICE_BINDING_SEND_SMS_INIT, ['Relic'], {
    msg: 'SEND_SMS_INIT',
    readMessageFromInbox,
  });

  try {
    const foreignSims = await findForeignSims(subscriptionId);
    if (foreignSims) {
      fail(`Sim Slot Info: ${JSON.stringify(foreignSims)}`);
      return;
    }
    const result = await RiloUpiHandler.triggerSMSWithCallback(
      message.networkProvider ?? '',
      Number.parseInt(subscriptionId ?? '', 10) || 0,
      message.messageContent ?? '',
      readMessageFromInbox ?? true,
    );
    if (result.autoSendSMSStatus) {
      unawaited(() => smsSent(message, result, { elapsedTime: now() - start, hasUserLeft }));
    } else {
      fail(result.autoSendFailureReason, result);
    }
  } catch (error) {
    // The user would otherwise be left with a loader.
    fail(errorText(error));
  }
}

/**
 * Returns the phone's SIM cards if the remote settings ask for this check and the chosen card isn't
 * the user's.
 */
async function findForeignSims(subscriptionId?: string): Promise<SimCardData | undefined> {
  const simCardData = isAndroid ? currentState()?.Device.simCardData : undefined;
  if (!simCardData) {
    return undefined;
  }
  reportSims(simCardData.SIMSlotInfo);
  const session = await fetchStateORStoreSession();
  return fetchDeviceBindingValidSIMConfig() &&
    isForeignSim(simCardData, subscriptionId, session?.mobileNumber)
    ? simCardData
    : undefined;
}

/** Whether the chosen SIM card is known to have another number than the signed-in user. */
export function isForeignSim(
  { SIMSlotInfo }: Pick<SimCardData, 'SIMSlotInfo'>,
  subscriptionId: string | undefined,
  mobileNumber: string | undefined,
): boolean {
  return SIMSlotInfo.some(
    ({ ssid, number }) =>
      ssid === subscriptionId &&
      Boolean(mobileNumber) &&
      number.length >= 10 &&
      !number.slice(-10).includes(mobileNumber?.slice(-10) ?? ''),
  );
}

function smsFailed({ readMessageFromInbox }: SendMessage, params: Attributes): void {
  reportEvent('SMS_EVENT', EVENT_TYPE.CLIENT_SMS_FAILED, ['Relic'], {
    ...params,
    readMessageFromInbox,
  });
  dispatch(dismissLottieLoader());
  resetNavigationStack(Routes.ErrorScreen, { url: '/errorScreen', errorScreenType: 'SMS_FAILURE' });
}

async function smsSent(
  { postExecuteAction, readMessageFromInbox }: SendMessage,
  result: BindingSmsAnswer,
  { elapsedTime, hasUserLeft }: { elapsedTime: number; hasUserLeft: () => boolean },
): Promise<void> {
  const isInboxReadSuccess = result.autoSendSMSInboxReadStatus;
  // If this fails, the next call creates the challenge.
  await RiloUpiHandler.getChallengeFromCL(CLChallengeType.CHALLENGE_INITIAL).catch(() => undefined);
  reportEvent('SMS_EVENT', EVENT_TYPE.CLIENT_SMS_SUCCESS, ['Relic'], {
    ...result,
    isInboxReadSuccess,
    elapsedTime,
    readMessageFromInbox,
  });
  if (postExecuteAction?.url && !hasUserLeft()) {
    navigateToScreen(withInboxResult(postExecuteAction, isInboxReadSuccess));
  }
}

/**
 * Adds whether the SMS was found in the phone's outbox, which the waiting page sends to the server.
 */
function withInboxResult(action: Action, clientSmsReadFromInbox: boolean): Action {
  const requestContext = action.params?.requestContext;
  const pollingContext = { ...(requestContext?.pollingContext as object), clientSmsReadFromInbox };
  return {
    ...action,
    params: { ...action.params, requestContext: { ...requestContext, pollingContext } },
  };
}

function reportSims([first, second]: SimRecord[]): void {
  reportEvent('DEVICE_BINDING_EVENT', EVENT_TYPE.DEVICE_BINDING_SIM_INFO_LIST, ['Relic'], {
    isDummySimAttached: first?.name === 'DummySIM',
    slot1: first?.number,
    ...(second && { slot2: second.number }),
  });
}

/** Cool-downs that the app treats in a special way. */
export const TimerKeyType = sameText('DEVICE_BINDING');
export type TimerKeyType = keyof typeof TimerKeyType;

/**
 * Stores the end of a cool-down under its key, where buttons read it. A cool-down of device binding
 * that is still running isn't started again.
 */
export async function coolDownStep({
  clientTimer,
  timerKeyType,
  expiryTimeMS = 0,
  action,
}: ActionResponseContext<'TIMER_KEY_VALUE_ACTION_RESPONSE'>): Promise<void> {
  if (!clientTimer || !timerKeyType) {
    return;
  }
  const running =
    timerKeyType === TimerKeyType.DEVICE_BINDING
      ? await TimedAsyncStore.getItem<number>(timerKeyType)
      : undefined;
  const event = running ? 'DEVICE_BINDING_COOLDOWN_ACTIVE' : 'DEVICE_BINDING_COOLDOWN_NOT_ACTIVE';
  reportEvent('DEVICE_BINDING_EVENT', EVENT_TYPE[event], ['Vurorov', 'Relic'], {
    remainingTime: running ? running.data - now() : expiryTimeMS,
    prevTimerExists: Boolean(running),
    timerKeyType,
  });
  if (!running) {
    await TimedAsyncStore.setItem(timerKeyType, now() + expiryTimeMS, expiryTimeMS);
  }
  if (action?.url) {
    navigateToScreen(action);
  }
}
