import { initializeNewRelic } from '@/platform/analytics/newRelic';
import { startService } from '@/platform/services/startService';
import { initAapiBaseUrl } from './initAapiBaseUrl';
import { receiveBackgroundPushes } from './receiveBackgroundPushes';
import { silenceConsole } from './silenceConsole';

/** What must be there before any screen, and also where the process runs without one. */
export function startProcess(): void {
  void initAapiBaseUrl();
  initializeNewRelic();
  startService('configureSupportChat');
  receiveBackgroundPushes();
  silenceConsole();
}
