import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import type { Action, ShareContext } from '@/network/wire/action';
import type { ActionRequestParams, ApiCallArgs } from '@/network/wire/actionCall';
import type { DataSyncRequest } from '@/network/wire/dataSync';

/** The view that runs an action, as far as the action's case may touch it. */
export interface ActionView {
  /** The navigator of the view's screen; none outside of screens. */
  navigation?: NavigationProp<ParamListBase>;
  /** Starts a call that the view's `actionState` follows; settles with the call, never fails. */
  startCall: (args: ApiCallArgs) => Promise<unknown>;
  setClientActionLoading: (isLoading: boolean) => void;
  setDidCLActionFail: (didFail: boolean) => void;
  /** Holds how to end the PIN capture that the view waits for; it ends with the view. */
  capture: CaptureRef;
  /** The caller takes the steps that an answer asks for. */
  takesSteps?: boolean;
}

/** One for each view that may ask for a PIN, in which it also is known again. */
export interface CaptureRef {
  /** Null once the view is gone: what it still prepares asks for no PIN any more. */
  current?: (() => void) | null;
}

/** One run of an action. */
export interface ActionInvocation {
  action: Action;
  /** The caller's own record, which a case may take fields out of. */
  options?: ActionRequestParams;
  /** What to ask for beside the action, if it calls the backend. */
  dataSyncRequests?: readonly DataSyncRequest[];
  onShare?: (context: ShareContext) => void;
  view: ActionView;
}

/** What the app does for actions of one type. A text is the answer for the form that ran it. */
export type ActionCase = (run: ActionInvocation) => void | Promise<string | void>;
