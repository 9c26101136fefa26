import type { Action } from '@/network/wire/action';
import { now } from '@/platform/chance';
import type { CLStore } from './CLContextSlice';
import { RiloUpiHandler } from './RiloUpiHandler';
import { retrieveNPCIKey, retrieveNPCIToken } from './storedCredentials';

/** What the last run left of the NPCI library's session; an expired token asks for a new one. */
export async function fetchCLCredentials(): Promise<CLStore> {
  const [key, token] = await Promise.all([retrieveNPCIKey(), retrieveNPCIToken()]);
  const credentials: CLStore = key ? { npciKeyStore: key } : {};
  if (!token) {
    return credentials;
  }
  if (Number(token.expiry) >= now()) {
    return { ...credentials, npciTokenStore: token };
  }
  const challenge = await RiloUpiHandler.getChallengeFromCL('rotate');
  return challenge ? { ...credentials, challenge } : credentials;
}

/** Asks for nothing itself: its call's headers carry the new challenge to the server. */
export const GenerateNPCITokenAction: Action = {
  type: 'KVUPI__CLIENT_GENERATE_NPCI_TOKEN',
  tracking: {},
  params: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};
