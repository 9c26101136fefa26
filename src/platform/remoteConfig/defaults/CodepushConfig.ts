import { deepFreeze } from './deepFreeze';

/** Sync options of over-the-air updates. */
export const DefaultCodepushConfig = deepFreeze({
  checkFrequency: 1,
  installMode: 3,
  minimumBackgroundDuration: 300,
  rollbackRetryOptions: { delayInHours: 2, maxRetryAttempts: 5 },
});
