import { registerRootComponent } from 'expo';

import { App } from '@/app/App';
import { initializeNewRelic } from '@/platform/analytics/newRelic';

initializeNewRelic();
registerRootComponent(App);
