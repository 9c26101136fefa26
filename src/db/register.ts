import { upcalls } from '@/platform/upcalls/upcalls';
import { asyncHandleDataSyncResponses } from './dataSync';

upcalls.register('storeActionDataSyncResponses', asyncHandleDataSyncResponses);
