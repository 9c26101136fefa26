import { services } from '@/platform/services/services';
import { asyncHandleDataSyncResponses } from './dataSyncWriters';

services.register('storeActionDataSyncResponses', asyncHandleDataSyncResponses);
