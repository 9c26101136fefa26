import { RiloUpiCallbackType, type RiloUpiCallback } from '@/native/contracts/npciLibrary';
import type { CredDetails } from '@/network/wire/npci';

/** The inputs of a capture, as the library computed them. */
export const inputs = (request: CredDetails): RiloUpiCallback => ({
  callbackType: RiloUpiCallbackType.RILO_UPI_CL_ARGS_CALLBACK,
  SALT: request.txnId?.[0],
  TRUST: 'simulated',
  PayInfo: request.payeeAddr,
});

export const lifecycle = (lifecycleState: 'created' | 'destroyed'): RiloUpiCallback => ({
  callbackType: RiloUpiCallbackType.RILO_UPI_LIFECYCLE_CALLBACK,
  lifecycleState,
});

type Ending = Pick<RiloUpiCallback, 'credentialResultData' | 'error'>;

export const credential = (ending: Ending): RiloUpiCallback => ({
  callbackType: RiloUpiCallbackType.RILO_UPI_CREDENTIAL_CALLBACK,
  ...ending,
});

/** What is heard of a PIN page that goes wrong before the person can type. */
export const faultyPages = {
  fails: (request) => [
    inputs(request),
    lifecycle('created'),
    credential({ error: 'TRANSACTION_FAILED' }),
    lifecycle('destroyed'),
  ],
  closes: (request) => [inputs(request), lifecycle('created'), lifecycle('destroyed')],
  reportsNothing: () => [credential({})],
  reportsUnknown: () => [{ callbackType: RiloUpiCallbackType.RILO_UPI_SMS_CALLBACK }],
} satisfies Record<string, (request: CredDetails) => RiloUpiCallback[]>;
