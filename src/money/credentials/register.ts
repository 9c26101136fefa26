/*
 * Registers the action types with a function that imports their handlers dynamically. The names
 * must match credentialCases' keys.
 */
import { registerActionCases } from '@/serverPages/actions/actionCases';

registerActionCases(
  [
    'KVUPI__BANK_ACCOUNT_CHECK_BALANCE_CLIENT',
    'KVUPI__REGISTER_UPI_LITE',
    'CLIENT_CREATE_REGISTER_LITE_CRED_BLOCK',
    'KVUPI__UPI_LITE_MANUAL_REACTIVATION',
    'KVUPI__LITE_ELIGIBLE_BANKS_CHECK',
  ],
  async () => (await import('./credentialCases')).credentialCases,
);
