import type { Rule } from '../../control/rules.ts';

/** The steps of a payment in their order, each with the calls that it makes. */
const paymentSteps = {
  Start: { action: ['KVUPI__SEND_MONEY_INIT_V2', 'KVUPI__SEND_MONEY_INIT'] },
  Pay: { action: 'KVUPI__SEND_MONEY' },
  Receipt: { page: '/txn/details_v3' },
} satisfies Record<string, Rule>;

/** The faults that can happen to the next call of a step, or to all its calls. */
const paymentFaults = {
  '500': { times: 1, status: 500 },
  'Done, then 500': { times: 1, statusAfter: 500 },
  // If a reused connection breaks, the browser repeats the call, and the app may not notice.
  Lost: { times: 1, drop: true },
  '20 s late': { times: 1, delay: 20_000 },
  // Later than any app should wait.
  '90 s late': { times: 1, delay: 90_000 },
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
