import type { Middleware } from '@reduxjs/toolkit';
import { DEXCConvertor, ENC_TYPE } from '@/network/encryption/symmetricForm';
import { X_DECX_OFFSET, X_DECX_TYPE } from '@/network/headers/headerNames';
import { isIOS } from '@/platform/system/platform';
import { apiResult } from './apiResult';

interface EncryptedAnswer {
  text: string;
  offset: number;
}

/**
 * Replaces an answer in the symmetric form by the record in it, before anything else sees it. An
 * answer that can't be read goes on as it is.
 */
export const dexcMiddleware: Middleware = () => (next) => (action) => {
  const answer = encryptedAnswer(action);
  return answer ? decipherAndPassOn(action, answer, next) : next(action);
};

function encryptedAnswer(action: unknown): EncryptedAnswer | undefined {
  const { status, response, payload } = apiResult(action) ?? {};
  if (status !== 'fulfilled' || response?.headers.get(X_DECX_TYPE) !== ENC_TYPE.SYM_DECXTKE) {
    return undefined;
  }
  const offset = response.headers.get(X_DECX_OFFSET);
  // The key has a hash in it that only Android gives to its apps.
  return offset && !isIOS && typeof payload === 'string'
    ? { text: payload, offset: Number.parseInt(offset, 10) }
    : undefined;
}

async function decipherAndPassOn(
  action: unknown,
  { text, offset }: EncryptedAnswer,
  passOn: (action: unknown) => unknown,
): Promise<unknown> {
  let record: unknown;
  try {
    record = await DEXCConvertor.dexcDecompiler(text, offset);
  } catch (error) {
    console.error('errorType: ', error);
  }
  return passOn(record ? { ...(action as object), payload: record } : action);
}
