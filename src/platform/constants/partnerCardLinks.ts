import { WEB_ORIGIN } from '@/platform/settings/buildSettings';

// Both open the payment enquiry of the partner's cards.

export const UPSWING_CARD_ANDROID_DEEPLINK_URL = `${WEB_ORIGIN}/KVRA?action=webview&redirect=deeplink-manager/scc/VIEW_PAYMENT_ENQUIRY`;
export const UPSWING_CARD_IOS_DEEPLINK_URL =
  'upswing-access-partner-kvra://?route=deeplink-manager/scc/VIEW_PAYMENT_ENQUIRY';
