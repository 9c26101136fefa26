import type { ActionResponseContext } from '@/network/wire/answer';
import type { CredDetails } from '@/network/wire/npci';

/** STOPPED: the payment page goes back; what the user has to know of it is said already. */
export type WalletStepEnd = 'READY' | 'STOPPED';

/** What a step works on: the answer to the payment's start, which asks for a credential. */
export interface WalletStepBasis {
  context: ActionResponseContext;
  /** false once the payment's page is gone: nothing more may be asked or sent then. */
  isWanted: () => boolean;
}

/** Makes the wallet, or brings it in step, where the answer wants that before the credential. */
export async function prepareWallet(_basis: WalletStepBasis): Promise<WalletStepEnd> {
  return 'READY';
}

/** Takes the step without which the library gives no credential. */
export async function repairWallet(
  _need: string,
  _request: CredDetails,
  _basis: WalletStepBasis,
): Promise<WalletStepEnd> {
  return 'STOPPED';
}
