import type { AnimationType } from '@/navigation/AnimationType';
import type { MPINPageTypes } from '@/navigation/MPINPageTypes';
import type { Action } from './Action';
import type { IntentCloseData } from './IntentCloseData';
import type { RefreshType } from './RefreshType';

/**
 * A caller's options for one run of an action. All of them, further fields of the caller's own
 * included, also travel in the body of the action's call.
 */
export interface ActionRequestParams {
  formData?: Record<string, unknown>;
  /** A `Routes` value; anything else opens the home route. */
  route?: string;
  /** Wins over the mode that the action names. */
  mode?: string | null;
  params?: { mode?: string };
  /** Runs, or is returned to, after this action. */
  retAction?: Action;
  consentData?: ConsentData;
  canDismissBottomSheet?: boolean;
  mPinPageType?: MPINPageTypes;
  errorScreenType?: string | null;
  navigationMode?: string;
  navigationAnimation?: AnimationType;
  screen?: string;
  intentCloseData?: IntentCloseData;
  refreshPage?: RefreshType | boolean;
  noTimeout?: boolean;
  suppressTimeoutError?: boolean;
  /** The caller acts on the answer itself. */
  ignoreMiddlewareRouting?: boolean;
  /** After a network failure the call is kept, so that the user can send it again. */
  canStoreActionForRetrigger?: boolean;
  [field: string]: unknown;
}

/** Who agreed, when and where; a form's own consent fields come beside these four. */
export interface ConsentData {
  userIP?: string;
  /** Epoch milliseconds. */
  currentTimeStamp?: number;
  deviceId?: string;
  deviceInfo?: string;
  [field: string]: unknown;
}
