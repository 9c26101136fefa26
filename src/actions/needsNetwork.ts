import { ActionTypes } from '@/network/vocabulary/ActionTypes';

/** These count as the app's own, or look so, and can do nothing without the backend. */
const NETWORK_BOUND_CLIENT_ACTIONS: ReadonlySet<string> = new Set([
  'API_CALL',
  'REFRESH',
  'KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT',
  'KVLOGIN__FORGOT_APP_PIN_GENERATE_OTP',
  'KVLOGIN__FORGOT_APP_PIN',
  'KVUPI__CLIENT_SET_MPIN',
  'CLIENT_INVOKE_CX',
  'KVUPI__AUTO_FETCH_AND_AUTO_LINK',
]);

const clientTypes: ReadonlySet<string> = new Set(Object.values(ActionTypes));

/** Whether actions of the type are refused while the phone is offline. */
export function needsNetwork(type: string): boolean {
  return NETWORK_BOUND_CLIENT_ACTIONS.has(type) || !clientTypes.has(type);
}
