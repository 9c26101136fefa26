import { sameText } from '@/platform/text/sameText';

/** Kinds of data that pages and action calls keep in step with the server. */
export const DataSyncType = sameText(
  'KVUPI__PAYER_ACCOUNT_STATIC',
  'KVUPI__PAYER_ACCOUNT_DYNAMIC',
  'KVUPI__PAYEE_DETAILS_STATIC',
  'KVUPI__PAYEE_DETAILS_DYNAMIC',
  'KVUPI__PHONE_TO_VPA',
  'KVUPI__TRANSACTION',
  'KVUPI__TRANSACTION_AVAILABILITY',
  'KVUPI__UPI_LITE_DETAIL',
  'KVCBC__WHITELISTED_CONTACTS',
  'KVUPI__USER_INTENT',
);

export type DataSyncType = keyof typeof DataSyncType;
