import type { RiloUpiCallback, RiloUpiCallbackType } from '@/native/contracts/npciLibrary';
import type { AnalyticsSink, GenericClientEvent } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { ownEntry } from '@/platform/json';
import { fetchTxnDebugDataLogConfig } from '@/platform/remoteConfig/getters';
import { NOT_OPENED } from './openUpiPinPage';

/** What a view hears of the PIN page that it has asked for. */
export interface CaptureListener {
  /** The block is for the server alone, which gets it as it is. */
  onCredential: (credBlock: unknown) => void;
  /** Comes before `onFailure`, unless it was the user who left the page. */
  onError: (error: string) => void;
  onFailure: (reason: string, details?: Record<string, unknown>) => void;
  /** The on-device wallet needs a step first. */
  onLiteError: (error: string) => void;
  /** The library asks for something, such as another OTP, while its page stays. */
  onAction?: (action?: string, resultCode?: string) => void;
}

/** What one report of the library brings, in the order in which it happens. */
export interface ReportEffects {
  /** What is reported later belongs to no capture, or to another one. */
  isLast?: boolean;
  event?: GenericClientEvent & { sinks: readonly AnalyticsSink[] };
  /** The library may have lost the app's token: a new one is under way before the view hears. */
  needsToken?: boolean;
  tell?: (listener: CaptureListener) => void;
  /** Whether the library's page covers the app from now on; missing: as before. */
  isPageUp?: boolean;
}

/** What follows from a report, for the view whose action has led to the PIN page. */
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
            : ({ onFailure }) => onFailure('LIFECYCLE_DESTROYED', withoutBlock(report)),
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
            // Nobody else tells the user: the library shows messages on its page alone.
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
      eventType: CLIENT_EVENT_TYPE.UPI_LITE,
      eventName: EVENT_TYPE.UPI_LITE_ERROR_CALLBACK,
      params: { detail: JSON.stringify(error) },
      sinks: ['Relic'] as const,
    };
    if (error) {
      // The view takes the step and opens the page again.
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
          eventType: CLIENT_EVENT_TYPE.UPI_ACTION_EVENT,
          eventName: EVENT_TYPE.CL_INPUT_ARGS,
          sinks: ['Relic'],
        }
      : undefined,
  }),
};

/** The screens of these follow by themselves whether the PIN page is up. */
const pageWatchers: ReadonlySet<string> = new Set([
  'KVUPI__UPI_LITE_DEREGISTRATION',
  'KVUPI__SEND_MONEY_INIT',
  'KVUPI__SEND_MONEY_INIT_V2',
]);

/** How the library says that the user has left its page. */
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
      eventType: CLIENT_EVENT_TYPE.UPI_ACTION_EVENT,
      eventName: EVENT_TYPE.CL_DEFAULT_CALLBACK,
      params: { msg },
      sinks: ['Vurorov', 'Relic'],
    },
    tell: ({ onFailure }) => onFailure(msg),
    isPageUp: false,
  };
}

/** A report as reasons and events may hold it. */
function textOf(report: RiloUpiCallback): string {
  return JSON.stringify(withoutBlock(report));
}

function withoutBlock({ credentialResultData: _, ...report }: RiloUpiCallback) {
  return report;
}
