import { navigate } from '../builders/action.ts';
import type { User } from '../session/users.ts';
import type { AppEntryRequestContext } from '@/network/wire/UserStateRequest';
import type { UserStateResponse } from '@/network/wire/UserStateResponse';

/** Where the app opens: on the login page, on the page that a link names, or at home. */
export function landingOf(
  user: User | undefined,
  entry: AppEntryRequestContext | undefined,
): UserStateResponse {
  const link = entry?.appEntryRequestType === 'DEEPLINK' ? entry.entryRequestURL : undefined;
  return {
    redirectAction: navigate(user ? (pathOf(link) ?? '/homepage') : '/login'),
    appEntryResponseContext: { invokeBiometric: user?.isUPISessionActive ?? false },
  };
}

function pathOf(link: string | undefined): string | undefined {
  const url = link === undefined ? null : URL.parse(link);
  return url ? url.pathname + url.search : undefined;
}
