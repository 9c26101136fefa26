import type { ImageSourcePropType } from 'react-native';

const imageFiles = {
  // Error and state illustrations
  NO_INTERNET_FOUND: require('@/assets/images/no_internet.webp'),
  INTERNET_NOT_AVAILABLE: require('@/assets/images/low_connectivity.webp'),
  DEVICE_BINDING_FAILED: require('@/assets/images/device_binding_exceeded.webp'),
  THRESHOLD_EXCEEDED: require('@/assets/images/threshold_exceeded.webp'),
  TRANSACTION_PENDING: require('@/assets/images/transaction_pending.webp'),
  LOGIN_CVP: require('@/assets/images/login_cvp.webp'),
  SMS_SEARCH: require('@/assets/images/sms_search.webp'),
  CONTACT_SYNC: require('@/assets/images/ContactSyncInProgress.webp'),
  // Search states
  SEARCH_NOT_INITIATED_STATE: require('@/assets/images/empty_state.webp'),
  SEARCH_EMPTY_STATE: require('@/assets/images/error_state.webp'),
  SEARCH_LOADING_STATE: require('@/assets/images/search_state.webp'),
  NO_RESULT_ICON: require('@/assets/images/noResultIcon.webp'),
  DOC_SEARCH_ICON: require('@/assets/images/docSearchIcon.webp'),
  // Bank logos
  SBI_BANK: require('@/assets/images/sbi.webp'),
  HDFC_BANK: require('@/assets/images/hdfc.webp'),
  AIRTEL_PAYMENTS_BANK: require('@/assets/images/airtel-paymentsbank.webp'),
  AU_BANK: require('@/assets/images/au-bank.webp'),
  KOTAK_BANK: require('@/assets/images/kotak.webp'),
  ICICI_BANK: require('@/assets/images/icici-bank.webp'),
  AXIS_BANK: require('@/assets/images/axis.webp'),
  BOB_BANK: require('@/assets/images/bank-ofbaroda.webp'),
  PNB_BANK: require('@/assets/images/punjab-nationalbank.webp'),
  YES_BANK: require('@/assets/images/yes-bank.webp'),
  CANARA_BANK: require('@/assets/images/canara_bank.webp'),
  HSBC_BANK: require('@/assets/images/hsbc_bank.webp'),
  // Logos of telecom operators, for the choice of a SIM card
  AIRTEL: require('@/assets/images/airtel.webp'),
  JIO: require('@/assets/images/jio.webp'),
  BSNL: require('@/assets/images/bsnl.webp'),
  MTNL: require('@/assets/images/mtnl.webp'),
  // Mobile recharge
  RECHARGE_CONTACT_SCREEN_BANNER: require('@/assets/images/rechargeContactPageBanner.webp'),
  RECHARGE_AIRTEL_LOGO: require('@/assets/images/rechargeAirtelLogo.webp'),
  RECHARGE_JIO_LOGO: require('@/assets/images/rechargeJioLogo.webp'),
  RECHARGE_VI_LOGO: require('@/assets/images/rechargeViLogo.webp'),
  RECHARGE_BSNL_LOGO: require('@/assets/images/rechargeBSNLLogo.webp'),
  RECHARGE_MTNL_LOGO: require('@/assets/images/rechargeMTNLLogo.webp'),
  // UPI marks and the app's logo
  POWERED_BY_UPI_LOGO: require('@/assets/images/powered_by_upi.webp'),
  POWERED_BY_UPI_NON_RUPAY_LOGO: require('@/assets/images/powered_by_upi_non_rupay_logo.webp'),
  NON_POWERED_BY_UPI_LOGO: require('@/assets/images/non_powered_by_upi_logo.webp'),
  LOGO_MARK_WITH_TITLE: require('@/assets/images/LogoMarkWithTitle.webp'),
  // Transaction direction arrows
  INCOMING_ARROW_WHITE: require('@/assets/images/IncomingArrowWhite.png'),
  INCOMING_ARROW_GREEN: require('@/assets/images/IncomingArrowGreen.png'),
  INCOMING_ARROW_RED: require('@/assets/images/IncomingArrowRed.png'),
  INCOMING_ARROW_PINK: require('@/assets/images/IncomingArrowPink.png'),
  OUTGOING_ARROW_WHITE: require('@/assets/images/OutgoingArrowWhite.png'),
  OUTGOING_ARROW_RED: require('@/assets/images/OutgoingArrowRed.png'),
  OUTGOING_ARROW_ORANGE: require('@/assets/images/OutgoingArrowOrange.png'),
  OUTGOING_ARROW_BLUE: require('@/assets/images/OutgoingArrowBlue.png'),
  // Filters and editing
  FILTER_DEFAULT_ICON: require('@/assets/images/filterSettingsWhite.webp'),
  BLUE_FILTER_ICON: require('@/assets/images/bluefilter.webp'),
  FILTER_DISABLED_ICON: require('@/assets/images/filterDisabled.webp'),
  FILTER_REMOVE_ICON: require('@/assets/images/filterRemoveIcon.webp'),
  CROSS_MARK_CIRCLE: require('@/assets/images/crossMarkCircle.webp'),
  EDIT_BUTTON: require('@/assets/images/editButton.webp'),
  // Receipt, UPI Lite and information marks
  RECEIPT_EXPANDED: require('@/assets/images/receiptExpanded.webp'),
  RECEIPT_COLLAPSED: require('@/assets/images/receiptCollapsed.webp'),
  UPI_LITE_PAYMENT_ICON: require('@/assets/images/upiLitePaymentIcon.webp'),
  REFRESH_ICON: require('@/assets/images/upiLiteRefreshIcon.webp'),
  INFO_CIRCLE_LIGHT: require('@/assets/images/info_circle_light.webp'),
  INFO_CIRCLE_DARK: require('@/assets/images/info_circle_dark.webp'),
  CHECK_VERIFIED: require('@/assets/images/check_verified.webp'),
  // Backgrounds and decorations
  QR_SCANNER_V2_BG: require('@/assets/images/qrScannerBg.webp'),
  BLUE_BG: require('@/assets/images/blue_bg.webp'),
  SHADOW_BG_IMAGE: require('@/assets/images/shadow_bg_image.webp'),
  PURPLE_GREEN_CUBE: require('@/assets/images/purple_green_cube.png'),
  GREEN_PINK_CUBE: require('@/assets/images/green_pink_cube.png'),
  SWIPE_ENABLED: require('@/assets/images/swipe_enabled_wo_shadow.webp'),
  SWIPE_DISABLED: require('@/assets/images/swipe_disabled_wo_shadow.webp'),
};

export type ImageAssetKey = keyof typeof imageFiles;

/** The source of one picture, and not a list of sizes, which React Native accepts too. */
export type ImageAsset = Exclude<ImageSourcePropType, readonly unknown[]>;

/** The pictures that ship with the app. */
export const IMAGE_ASSETS: Readonly<Record<ImageAssetKey, ImageAsset>> = imageFiles;
