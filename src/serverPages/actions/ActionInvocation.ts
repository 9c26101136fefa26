import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import type { Action, ShareContext } from '@/network/wire/action';
import type { ActionRequestParams, ApiCallArgs } from '@/network/wire/actionCall';
import type { DataSyncRequest } from '@/network/wire/dataSync';

/** The view that runs an action, reduced to the parts that the action's case may use. */
export interface ActionView {
  /** The navigator of the view's screen. `undefined` if the view isn't on a screen. */
  navigation?: NavigationProp<ParamListBase>;
  /**
   * Starts a call, whose progress the view sees in its `actionState`. The promise resolves when the
   * call has ended, even if the call has failed.
   */
  startCall: (args: ApiCallArgs) => Promise<unknown>;
  setClientActionLoading: (isLoading: boolean) => void;
  setDidCLActionFail: (didFail: boolean) => void;
  capture: CaptureRef;
  /** The caller handles the answer itself, instead of the app. */
  handlesAnswer?: boolean;
}

/** Each view that may ask for a PIN has its own `CaptureRef`. A capture ends with its view. */
export interface CaptureRef {
  /**
   * Ends the capture for which the view is waiting. `null` after the view has been removed. An
   * action that is still preparing a capture then must not ask for the PIN any more.
   */
  current?: (() => void) | null;
}

/** One run of an action. */
export interface ActionInvocation {
  action: Action;
  /** The caller's own record. Some cases delete a field from it. */
  options?: ActionRequestParams;
  /** Requests for the app's own stores, which are sent with the action's call, if there is one. */
  dataSyncRequests?: readonly DataSyncRequest[];
  /** The app runs the action by itself, for example because a list needs its next part. */
  isAutomatic?: boolean;
  onShare?: (context: ShareContext) => void;
  view: ActionView;
}

/** Runs the actions of one type. A returned text is passed on to the form that runs the action. */
export type ActionCase = (run: ActionInvocation) => void | Promise<string | void>;
