import type { CallFailure } from '@/network/client/CallRequest';
import type { DataSyncType } from '@/network/vocabulary/DataSyncType';
import type { Action } from '@/network/wire/Action';
import type { ActionRequestParams } from '@/network/wire/ActionRequestParams';
import type { ActionResponse } from '@/network/wire/ActionResponse';
import type { DataSyncRequest } from '@/network/wire/DataSyncRequest';
import type { DataSyncResponse } from '@/network/wire/DataSyncResponse';
import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';
import type { ShareContext } from '@/network/wire/ShareContext';

/** How the last call that one handler made to the backend fares. */
export interface ActionState {
  status: 'uninitialized' | 'pending' | 'fulfilled' | 'rejected';
  isUninitialized: boolean;
  isLoading: boolean;
  isSuccess: boolean;
  isError: boolean;
  /** None while a new call runs. */
  data?: ResponseEnvelope<ActionResponse>;
  error?: CallFailure;
  /** Back to uninitialized. */
  reset: () => void;
}

/** Runs one action. It resolves before the answer of a server call, which `actionState` tells. */
export type RunAction = (
  action: Action,
  params?: ActionRequestParams,
  dataSyncRequests?: readonly DataSyncRequest[],
  onShare?: (context: ShareContext) => void,
) => Promise<string | undefined>;

export interface ActionHandler {
  handler: RunAction;
  actionState: ActionState;
  /** Whether the last call runs at this very moment, which a drawn `actionState` may not know yet. */
  isCalling: () => boolean;
  /** A PIN is being asked for, or what follows it runs. */
  clientActionLoading: boolean;
  didCLActionFail: boolean;
  setDidCLActionFail: (didFail: boolean) => void;
  /** What came for the app's stores with the last successful answer, by type. */
  dataSyncResponses?: ReadonlyMap<DataSyncType, DataSyncResponse>;
}
