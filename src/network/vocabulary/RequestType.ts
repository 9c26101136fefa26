import { sameText } from '@/platform/text/sameText';

/** Types of page request contexts that the app sets or reads. */
export const RequestType = sameText(
  'AGGREGATE_CTA',
  'KVUPI__SELECT_BANK_FOR_LINKING',
  'KVUPI__SEND_MONEY',
  'KVBILLS__RECHARGE_PLAN_PAGE',
);

export type RequestType = keyof typeof RequestType;
