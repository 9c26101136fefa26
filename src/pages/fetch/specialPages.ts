/** Their copies would be wrong a moment later, so they are neither kept nor shown from a copy. */
export const NO_CACHE_PAGE_URLS: readonly string[] = [
  '/txn/history',
  '/kv_rewards/cashback',
  '/upi/onboard/sim_binding_verifying',
  '/bills/mobile_recharge/plan/v1',
];

/** Pages that are complete without slots. */
export const EMPTY_PAGE_ALLOWED_URLS: readonly string[] = ['/txn/amt/v3'];
