import { CustomCrashlyticsLogger } from '@/platform/analytics/CustomCrashlyticsLogger';

/** A page that could not be kept: the next start has to fetch it. */
export function reportFailedWrite(): void {
  CustomCrashlyticsLogger.logError(
    'LOCAL_DB_WRITE_FAILED',
    'usePageFetch File',
    'Something went wrong with db write',
  );
}
