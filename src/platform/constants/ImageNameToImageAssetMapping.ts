/*
 * Builds a lookup from the full address of a remote picture to the key of a picture bundled with
 * the app. The table below holds relative paths; when the module loads, each one goes through
 * staticImage and the result becomes the key of the exported map. Lookups compare the whole
 * address, so a picture whose address differs by even a query string is not found and the map
 * gives undefined.
 */
import type { ImageAssetKey } from '@/platform/assets/imageAssets';
import { staticImage } from './staticImage';

/**
 * Paths are matched character for character, so a key keeps its spelling even where it looks odd:
 * changing a letter changes the address, and that picture is no longer replaced. The const
 * assertion keeps each value a literal such as 'AIRTEL'. Without it the values would widen to
 * string and no longer fit ImageAssetKey, and a mistyped asset key could not be told from a real
 * one at compile time.
 */
const assets = {
  'transaction/emnpty_txn_history.png': 'SEARCH_NOT_INITIATED_STATE',
  'app/search_in_progress.png': 'SEARCH_LOADING_STATE',
  'onboarding/SearchPage/no_bank_found.png': 'SEARCH_EMPTY_STATE',
  'my_qr/my_qr_title_logo.png': 'LOGO_MARK_WITH_TITLE',
  'onboarding/SimSelectionPage/airtel.webp': 'AIRTEL',
  'onboarding/SimSelectionPage/jio.webp': 'JIO',
  'onboarding/SimSelectionPage/mtnl.webp': 'MTNL',
  'onboarding/SimSelectionPage/bsnl.webp': 'BSNL',
  'new_scanner_footer/non_powered_by_upi_logo.png': 'NON_POWERED_BY_UPI_LOGO',
  'app/powered_by_upi_rupay.png': 'POWERED_BY_UPI_LOGO',
  'banks/punjab-nationalbank.webp': 'PNB_BANK',
  'banks/hdfc.webp': 'HDFC_BANK',
  'banks/bank-ofbaroda.webp': 'BOB_BANK',
  'banks/sbi.webp': 'SBI_BANK',
  'banks/axis.webp': 'AXIS_BANK',
  'banks/kotak.webp': 'KOTAK_BANK',
  'banks/au-bank.webp': 'AU_BANK',
  'banks/airtel-paymentsbank.webp': 'AIRTEL_PAYMENTS_BANK',
  'banks/icici-bank.webp': 'ICICI_BANK',
  'banks/yes-bank.webp': 'YES_BANK',
  'banks/canara-bank.webp': 'CANARA_BANK',
  'banks/hsbc-bank.webp': 'HSBC_BANK',
  'device_binding/errors/Device_Binding_Illustrations/unable_to_send_sms.png': 'NO_INTERNET_FOUND',
  'device_binding/errors/threshold_exceeded.png': 'THRESHOLD_EXCEEDED',
  'device_binding/errors/Device_Binding_Illustrations/internet_is_not_avalable.png':
    'INTERNET_NOT_AVAILABLE',
  'device_binding/errors/Device_Binding_Illustrations/device_binding_failed.png':
    'DEVICE_BINDING_FAILED',
  'transaction/status/pending_txn.png': 'TRANSACTION_PENDING',
  'app/purple_green_cube.png': 'PURPLE_GREEN_CUBE',
  'app/green_pink_cube.png': 'GREEN_PINK_CUBE',
  'rewards/swipe_disabled_wo_shadow.png': 'SWIPE_DISABLED',
  'rewards/swipe_enabled_wo_shadow.png': 'SWIPE_ENABLED',
  'onboarding/permissions/sms-search.png': 'SMS_SEARCH',
  'profile/profile_about.png': 'INFO_CIRCLE_LIGHT',
  'upi_accounts/info_circle.png': 'INFO_CIRCLE_DARK',
  'bill_payments/check_verified.webp': 'CHECK_VERIFIED',
  'bbps/contact_page_banner.png': 'RECHARGE_CONTACT_SCREEN_BANNER',
  'bbps/operators/airtel_square.png': 'RECHARGE_AIRTEL_LOGO',
  'bbps/operators/bsnl_square.png': 'RECHARGE_BSNL_LOGO',
  'bbps/operators/jio_square.png': 'RECHARGE_JIO_LOGO',
  'bbps/operators/vi_square.png': 'RECHARGE_VI_LOGO',
  'bbps/operators/mtnl_square.png': 'RECHARGE_MTNL_LOGO',
  'upi_lite/upi_lite_forward_icon_v2.png': 'UPI_LITE_PAYMENT_ICON',
} as const;

/** Remote pictures, by their full address, for which the app ships a picture of its own. */
export const ImageNameToImageAssetMapping: ReadonlyMap<string, ImageAssetKey> = new Map(
  Object.entries(assets).map(([path, asset]) => [staticImage(path), asset] as const),
);
