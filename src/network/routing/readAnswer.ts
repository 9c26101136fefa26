import type { ApiResult } from '@/network/middlewares/apiResult';
import type { Answer } from './Answer';

export function readAnswer({ originalArgs, payload }: ApiResult): Answer {
  const call = originalArgs as Answer['call'];
  // A body that can't be deciphered is still text here.
  const envelope = (typeof payload === 'object' && payload ? payload : {}) as Answer['envelope'];
  return {
    call,
    request: typeof call.payload === 'string' ? {} : call.payload.actionRequestContext,
    envelope,
    context: envelope.RESPONSE?.actionResponseContext,
  };
}
