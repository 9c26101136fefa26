import { services } from '@/platform/services/services';
import { asyncHandleDataSyncResponses } from './dataSync';

services.register('storeActionDataSyncResponses', asyncHandleDataSyncResponses);
