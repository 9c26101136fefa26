import { originOf } from '@/platform/text/links';
import type { InjectedDataConfig, InjectedDataKey } from './defaults';
import { fetchWebsiteBaseUrl } from './getters';
import { jsonSetting } from './settings';

const currentConfig = jsonSetting('whitelisted_urls_to_injected_data_mapping');
const tokenKeys: readonly InjectedDataKey[] = ['AT', 'RT'];

/** The data that the web view passes to the page at each address. */
export function fetchWhitelistedUrlsConfig(): InjectedDataConfig {
  return withoutForeignTokens(currentConfig(), fetchWebsiteBaseUrl());
}

/** Only the product's own website receives the user's tokens, whatever the remote setting says. */
function withoutForeignTokens(config: InjectedDataConfig, ownAddress: string): InjectedDataConfig {
  const ownOrigin = originOf(ownAddress);
  const entries = Object.entries(config).map(([address, keys]) => {
    const isOwn = ownOrigin !== undefined && originOf(address) === ownOrigin;
    const known = Array.isArray(keys) ? keys : [];
    return [address, isOwn ? known : known.filter((key) => !tokenKeys.includes(key))];
  });
  return Object.fromEntries(entries);
}
