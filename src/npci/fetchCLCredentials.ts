import { now } from '@/platform/chance/chance';
import type { CLStore } from './CLContextSlice';
import { retrieveNPCIKey } from './npciKeys';
import { retrieveNPCIToken } from './npciTokens';
import { RiloUpiHandler } from './RiloUpiHandler';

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
