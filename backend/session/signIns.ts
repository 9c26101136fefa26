import { randomUUID } from 'node:crypto';

import type { User } from './users.ts';

/** One user on one phone. */
export interface SignIn {
  user: User;
  accessToken: string;
  refreshToken: string;
  /** Access tokens that a refresh has replaced. */
  outdated: Set<string>;
}

export function createSignIn(user: User): SignIn {
  return {
    user,
    accessToken: randomUUID(),
    refreshToken: randomUUID(),
    outdated: new Set(),
  };
}

export function refresh(signIn: SignIn): void {
  signIn.outdated.add(signIn.accessToken);
  signIn.accessToken = randomUUID();
}
