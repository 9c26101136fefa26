import type { ResponseEnvelope } from '@/network/wire/ResponseEnvelope';
import { getSession } from '@/session/getSession';
import type { ApiResult } from './apiResult';

/**
 * An answer that comes late: whoever asked has signed out meanwhile, or nobody had signed in yet.
 * It says nothing about who is here now.
 */
export function isOutdated({ request, payload }: ApiResult): boolean {
  const answered = (payload as ResponseEnvelope | undefined)?.SESSION;
  if (!request || !answered) {
    return false;
  }
  const token = request.headers.get('at') ?? undefined;
  // A login answers nobody with somebody, a logout the other way round.
  const isNews = Boolean(token) !== Boolean(answered.accountId);
  const inForce = getSession();
  return (
    !isNews &&
    inForce !== undefined &&
    token !== (inForce.at || undefined) &&
    answered.accountId !== inForce.accountId
  );
}
