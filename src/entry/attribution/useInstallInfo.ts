import { useEffect } from 'react';
import { unawaited } from '@/platform/async';

/**
 * Tells the server once by which link the app was installed. The code for this is loaded later, so
 * that it doesn't delay the first pages.
 */
export function useInstallInfo(): void {
  useEffect(() => unawaited(async () => (await import('./syncReferral')).syncReferral()), []);
}
