/** Page paths that open with a fade, whatever transition is asked for. */
export const URLsToFadeInAnimation: readonly string[] = [
  '/txn/details_v2',
  '/homepage',
  '/txn/details_v3',
  '/txn/details_v3/bills',
];
