import { registerRootComponent } from 'expo';

import { App } from '@/app/App';
import { database } from '@/db/database';
import { initializeNewRelic } from '@/platform/analytics/newRelic';

// The first page may be in it.
database.open();
initializeNewRelic();
registerRootComponent(App);
