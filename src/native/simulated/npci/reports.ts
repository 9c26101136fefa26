import { RiloUpiCallbackType, type RiloUpiCallback } from '@/native/contracts/npciLibrary';
import type { CredDetails } from '@/network/wire/npci';

/** The event with the values that the library has computed for a request. */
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

/** The events of a PIN page that fails before the user can enter anything. */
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
