/** Where a transaction came from. Recharges and bill payments carry "BILLS". */
export const PaymentSource = { BILLS: 'BILLS' } as const;
export type PaymentSource = keyof typeof PaymentSource;
