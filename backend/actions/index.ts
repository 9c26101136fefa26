import type { ActionSource } from './ActionSource.ts';
import { login } from './login.ts';
import { logout } from './logout.ts';

/** Every server action by its type. */
export const actionSources: ReadonlyMap<string, ActionSource> = new Map([
  ['KVLOGIN__LOGIN', login],
  ['KVLOGIN__LOGOUT', logout],
]);
