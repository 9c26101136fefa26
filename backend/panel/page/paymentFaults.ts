import type { Rule } from '../../control/rules.ts';

/** The calls of a payment, in their order. */
const paymentSteps = {
  Start: { action: ['KVUPI__SEND_MONEY_INIT_V2', 'KVUPI__SEND_MONEY_INIT'] },
  Pay: { action: 'KVUPI__SEND_MONEY' },
  Receipt: { page: '/txn/details_v3' },
} satisfies Record<string, Rule>;

/** What can meet the next call of a step, or all of them. */
const paymentFaults = {
  '500': { times: 1, status: 500 },
  'Done, then 500': { times: 1, statusAfter: 500 },
  // A browser repeats a call whose reused connection breaks: the app may not hear of it.
  Lost: { times: 1, drop: true },
  '20 s late': { times: 1, delay: 20_000 },
  'Always lost': { drop: true },
} satisfies Record<string, Rule>;

export type PaymentStep = keyof typeof paymentSteps;
type PaymentFault = keyof typeof paymentFaults;

export const stepNames = Object.keys(paymentSteps) as PaymentStep[];
export const faultNames = Object.keys(paymentFaults) as PaymentFault[];

export const faultAt = (step: PaymentStep, fault: PaymentFault): Rule => ({
  ...paymentSteps[step],
  ...paymentFaults[fault],
});
