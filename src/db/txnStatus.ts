/** What became of a transaction. */
export const txnStatus = {
  success: 'SUCCESS',
  failed: 'FAILED',
  pending: 'PENDING',
  requested: 'REQUESTED',
  declined: 'DECLINED',
  expired: 'EXPIRED',
} as const;
/**
 * The union of the object's values, such as 'PENDING', not of its keys.
 */
export type txnStatus = (typeof txnStatus)[keyof typeof txnStatus];
