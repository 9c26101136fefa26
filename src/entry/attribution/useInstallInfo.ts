import { useEffect } from 'react';
import { unawaited } from '@/platform/async';

/** Tells the server once which link has brought the user. The first pages come before its code. */
export function useInstallInfo(): void {
  useEffect(() => unawaited(async () => (await import('./syncReferral')).syncReferral()), []);
}
