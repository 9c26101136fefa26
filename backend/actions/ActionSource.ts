import type { ActionRequestContext } from '@/network/wire/ActionRequestContext';
import type { ActionResponse } from '@/network/wire/ActionResponse';
import type { DataSyncRequest } from '@/network/wire/DataSyncRequest';
import type { Source } from '../answers/Source.ts';
import type { User } from '../session/users.ts';

export interface ActionCall {
  /** This server's. */
  origin: string;
  /** The action's parameters and the app's options, in one record. */
  params: ActionRequestContext['actionRequestContext'];
  dataSyncRequests: DataSyncRequest[];
  /** Everyone with an account. */
  users: readonly User[];
  /** The answer carries the new session. */
  signIn: (user: User) => void;
  signOut: () => void;
}

export type ActionSource = Source<ActionCall, ActionResponse>;
