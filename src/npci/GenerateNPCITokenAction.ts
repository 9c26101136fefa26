import type { Action } from '@/network/wire/Action';

/** Asks for nothing itself: its call's headers carry the new challenge to the server. */
export const GenerateNPCITokenAction: Action = {
  type: 'KVUPI__CLIENT_GENERATE_NPCI_TOKEN',
  tracking: {},
  params: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};
