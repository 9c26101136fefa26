import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { UPILiteStep } from '@/network/wire/npci';
import type { LiteStatus } from '@/npci/npciEvents';
import type { UPILiteBoundDetail } from '@/npci/RiloUpiHandler';

/** How a step of the wallet ended, for who takes the next one. */
export type StepResult = keyof typeof LiteStatus;

/** Reads the wallet anew from the library. */
export async function updateUPILiteDetails(): Promise<void> {}

/** Hands the library an update of the server's. */
export async function handleUpdateCLGetBalance(
  _arpc: string,
  _boundDetail?: UPILiteBoundDetail,
): Promise<StepResult> {
  return 'FAIL';
}

export function updateStateAndSendBalance(_step: UPILiteStep): void {}

/** Sends an action for which no view waits. */
export function triggerAPICall(_action: Action, _fields?: ActionRequestParams): void {}
