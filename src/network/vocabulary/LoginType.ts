import { sameText } from '@/platform/text/sameText';

/** The login that an action asks for. */
export const LoginType = sameText(
  'LOGIN_NOT_REQUIRED',
  'LEGACY_LOGIN',
  'CHECKOUT_LOGIN',
  'TWO_FA_REQUIRED',
);

export type LoginType = keyof typeof LoginType;
