/** Page paths that show a placeholder page while they load. */
export const ROUTES_WITH_SHIMMER: readonly string[] = ['/txn/amt', '/txn/amt/v2'];
