import type { UPILiteStep } from '@/network/wire/npci';
import type { StepResult } from './deviceSync';

/** Makes the wallet in the library; truthy when it has. */
export async function registerUPILiteOnboarding(
  _mobileNumber?: string,
  _deviceId?: string,
  _accountRef?: string,
  _xmlPayload?: string,
): Promise<unknown> {
  return false;
}

/** Makes the wallet that an answer describes, and takes it into the state. */
export async function registerUPILiteOnboardingCL(_step: UPILiteStep): Promise<StepResult> {
  return 'FAIL';
}
