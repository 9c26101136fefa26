import type { RiloUpiCallback, RiloUpiCallbackType } from '@/native/contracts/npciLibrary';
import type { AnalyticsSink, GenericClientEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { ownEntry } from '@/platform/json';
import { fetchTxnDebugDataLogConfig } from '@/platform/remoteConfig/getters';
import { NOT_OPENED } from './openUpiPinPage';

/** The callbacks of a view that has asked for the PIN page. */
export interface CaptureListener {
  /** Gets the credential block, which is meant for the server and has to be sent unchanged. */
  onCredential: (credBlock: unknown) => void;
  /** Called before `onFailure`, unless the user has left the page. */
  onError: (error: string) => void;
  onFailure: (reason: string, details?: Record<string, unknown>) => void;
  /** The library gives no credential until the UPI Lite wallet has taken a step. */
  onLiteError: (error: string) => void;
  /** The library asks for something, such as another OTP, while its page stays open. */
  onAction?: (action?: string, resultCode?: string) => void;
}

/** The effects of a report of the library. They happen in the order of these fields. */
export interface ReportEffects {
  /** Ends the capture, so that later reports are ignored or reach the next one. */
  isLast?: boolean;
  event?: GenericClientEvent & { sinks: readonly AnalyticsSink[] };
  /** Asks for a new token before the view is told, since the library may have lost the old one. */
  needsToken?: boolean;
  tell?: (listener: CaptureListener) => void;
  /** Whether the library's page covers the app from now on. If missing, nothing changes. */
  isPageUp?: boolean;
}

/** `actionType` is the type of the action that has opened the PIN page. */
export function effectsOfReport(report: RiloUpiCallback, actionType = ''): ReportEffects {
  const rule = ownEntry(rules, report.callbackType) ?? unexpected;
  return rule(report, actionType);
}

type Rule = (report: RiloUpiCallback, actionType: string) => ReportEffects;

const rules: Partial<Record<RiloUpiCallbackType, Rule>> = {
  RILO_UPI_LIFECYCLE_CALLBACK: (report, actionType) =>
    report.lifecycleState === 'destroyed'
      ? {
          isLast: true,
          tell: pageWatchers.has(actionType)
            ? undefined
            : ({ onFailure }) => onFailure('LIFECYCLE_DESTROYED', withoutCredential(report)),
          isPageUp: false,
        }
      : { isPageUp: true },

  RILO_UPI_CREDENTIAL_CALLBACK: (report) => {
    const { credentialResultData, error } = report;
    if (error) {
      return failed(report);
    }
    return {
      isLast: true,
      tell: credentialResultData
        ? ({ onCredential }) => onCredential(credentialResultData)
        : (listener) => {
            // The library shows its messages on its own page, so the app has to tell the user here.
            if (report.credentialResultCode === NOT_OPENED) {
              listener.onError(NOT_OPENED);
            }
            tellFailure(listener, report);
          },
      isPageUp: false,
    };
  },

  RILO_UPI_ERROR_CALLBACK: failed,

  RILO_UPI_ACTION_CALLBACK: ({ action, credentialResultCode }) => ({
    tell: ({ onAction }) => onAction?.(action, credentialResultCode),
  }),

  RILO_UPI_LITE_ERROR_CALLBACK: (report) => {
    const { error } = report;
    const event = {
      eventType: 'UPI_LITE',
      eventName: EVENT_TYPE.UPI_LITE_ERROR_CALLBACK,
      params: { detail: JSON.stringify(error) },
      sinks: ['Relic'] as const,
    };
    if (error) {
      // The error names a step that the wallet has to take first. After that, the view can open
      // the page again.
      return { isLast: true, event, tell: ({ onLiteError }) => onLiteError(error) };
    }
    const upiLiteCallback = textOf(report);
    return {
      isLast: true,
      event,
      tell: ({ onFailure }) => onFailure(upiLiteCallback, { upiLiteCallback }),
      isPageUp: false,
    };
  },

  RILO_UPI_CL_ARGS_CALLBACK: () => ({
    event: fetchTxnDebugDataLogConfig()
      ? {
          eventType: 'UPI_ACTION_EVENT',
          eventName: EVENT_TYPE.CL_INPUT_ARGS,
          sinks: ['Relic'],
        }
      : undefined,
  }),
};

/** The screens of these actions notice by themselves that the PIN page has closed. */
const pageWatchers: ReadonlySet<string> = new Set([
  'KVUPI__UPI_LITE_DEREGISTRATION',
  'KVUPI__SEND_MONEY_INIT',
  'KVUPI__SEND_MONEY_INIT_V2',
]);

/** The errors with which the library reports that the user has left its page. */
const ABORTS: readonly unknown[] = ['USER_ABORTED', 'User has cancelled the transaction.'];

export const isAbort = (error?: string): boolean => ABORTS.includes(error);

function failed(report: RiloUpiCallback): ReportEffects {
  const { error = '' } = report;
  const hasLeft = isAbort(error);
  return {
    isLast: true,
    needsToken: !hasLeft,
    tell: (listener) => {
      if (!hasLeft) {
        listener.onError(error);
      }
      tellFailure(listener, report);
    },
    isPageUp: false,
  };
}

function tellFailure({ onFailure }: CaptureListener, report: RiloUpiCallback): void {
  const { error: clErrorMessage, credentialResultCode: clResultCode } = report;
  onFailure(textOf(report), { clErrorMessage, clResultCode });
}

function unexpected(report: RiloUpiCallback): ReportEffects {
  const msg = textOf(report);
  return {
    isLast: true,
    event: {
      eventType: 'UPI_ACTION_EVENT',
      eventName: EVENT_TYPE.CL_DEFAULT_CALLBACK,
      params: { msg },
      sinks: ['Vurorov', 'Relic'],
    },
    tell: ({ onFailure }) => onFailure(msg),
    isPageUp: false,
  };
}

/** The report as text for reasons and events, without the credential. */
function textOf(report: RiloUpiCallback): string {
  return JSON.stringify(withoutCredential(report));
}

function withoutCredential({ credentialResultData: _, ...report }: RiloUpiCallback) {
  return report;
}
