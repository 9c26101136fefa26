import { deepFreeze } from './deepFreeze';

/** The pages on which in-app messages may show. */
export interface InappConfig {
  readonly pageUrls: readonly string[];
}

export const DefaultInappConfig: InappConfig = deepFreeze({
  pageUrls: ['/homepage', '/kv_rewards/cashback'],
});
