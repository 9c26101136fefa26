/*
 * Connects the handler of data sync responses to its upcall on import.
 */
import { upcalls } from '@/platform/upcalls/upcalls';
import { asyncHandleDataSyncResponses } from './dataSyncWriters';

upcalls.register('storeActionDataSyncResponses', asyncHandleDataSyncResponses);
