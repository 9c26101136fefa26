import type { Action } from '@/network/wire/action';
import { now } from '@/platform/chance';
import type { CLStore } from './CLContextSlice';
import { RiloUpiHandler } from './RiloUpiHandler';
import { retrieveNPCIKey, retrieveNPCIToken } from './storedCredentials';

/**
 * Restores the key and the token that the app stored in its last run. If the token has expired,
 * this returns a new challenge, for which the server issues another token.
 */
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

/** This action contains no request. The headers of its call contain the new challenge. */
export const GenerateNPCITokenAction: Action = {
  type: 'KVUPI__CLIENT_GENERATE_NPCI_TOKEN',
  tracking: {},
  params: {},
  loginType: 'LOGIN_NOT_REQUIRED',
};
