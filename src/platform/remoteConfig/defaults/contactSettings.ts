import { staticImage } from '@/platform/assets/staticImage';

/** Settings of the contact sync. Times are in milliseconds. */
export interface ContactSyncConfig {
  readonly syncEnabled: boolean;
  readonly pollingInterval: number;
  readonly maxPollingTimeout: number;
  readonly cacheTtl: number;
}

export const DEFAULT_CONTACT_SYNC_CONFIG: ContactSyncConfig = Object.freeze({
  syncEnabled: true,
  pollingInterval: 1000,
  maxPollingTimeout: 15_000,
  cacheTtl: 86_400_000,
});

export interface ContactSearchConfig {
  /** If the list has no pagination, it shows a loader when it is longer than this. */
  readonly minContactSizeForLoader: number;
  readonly showHighlightTextInSearch: boolean;
  readonly enablePagination: boolean;
}

export const defaultContactSearchConfig: ContactSearchConfig = Object.freeze({
  minContactSizeForLoader: 2000,
  showHighlightTextInSearch: true,
  enablePagination: true,
});

/** How many entries a list of suggestions shows. */
export interface SuggestedCountConfig {
  readonly minCount: number;
  readonly maxCount: number;
}

export const SUGGESTED_CONTACTS_COUNT: SuggestedCountConfig = Object.freeze({
  minCount: 1,
  maxCount: 20,
});

export const SUGGESTED_VPAS_COUNT: SuggestedCountConfig = Object.freeze({
  minCount: 7,
  maxCount: 7,
});

/** The "Self pay" entry of the home grid. */
export interface SelfPayData {
  readonly url: string;
  readonly iconUrl: string;
}

export const SELF_PAY_DATA: SelfPayData = Object.freeze({
  url: '/txn/paymode/selfpay_v2?mode=homepage_self_pay',
  iconUrl: staticImage('transaction/send_money/homepage_self_pay.png'),
});

/** The "New" tag over the navigation bar's referral button. */
export const GIFT_A_FRIEND_NEW_TAG_ENABLED = true;
