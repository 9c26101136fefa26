import { sameText } from '@/platform/text/sameText';

/** The screens of the root stack by route name. */
export const Routes = {
  Splash: 'splash',
  ErrorScreen: 'errorScreen',
  Home: 'home',
  Login: 'login',
  BottomTab: 'bottomTab',
  MPIN: 'mpin',
  ScanAndPay: 'scanAndPay',
  SearchScreen: 'SearchScreen',
  IntentPay: 'IntentPay',
  DeepLinkRoute: 'DeepLinkRoute',
  LOGIN_CVP: 'LOGIN_CVP',
  Nudge: 'Nudge',
  UPIRoute: 'UPIRoute',
  SIMSelection: 'SIMSelection',
  Permissions: 'Permissions',
  AmountInput: 'AmountInput',
  InAppNotificationScreen: 'InAppNotificationScreen',
  ChooseToPay: 'ChooseToPay',
  AmountInputV2: 'AmountInputV2',
  BottomSheet: 'BottomSheet',
  FilterBottomSheet: 'FilterBottomSheet',
  P2PTxnBottomSheet: 'P2PTxnBottomSheet',
  ClientBottomSheet: 'ClientBottomSheet',
  BuisnessDeclineBottomSheet: 'BuisnessDeclineBottomSheet',
} as const;
export type Routes = (typeof Routes)[keyof typeof Routes];

/** The kinds of screens that show pages. */
export const ScreenType = sameText(
  'WebView',
  'TabView',
  'Search',
  'TABS_SLOT',
  'AmountInput',
  'BottomSheet',
  'TxnDetailV3',
  'Recharge',
  'CustomBottomSheet',
  'BillsHistory',
  'AmountInputV2',
);
export type ScreenType = keyof typeof ScreenType;

/** How a navigation action changes the root stack. With any other mode, the page opens on top. */
export const NavigationModeEnums = sameText('clear', 'replace', 'persist_homepage', 'navigate');
export type NavigationModeEnums = keyof typeof NavigationModeEnums;

/** Screen transitions. */
export const AnimationType = sameText(
  'ANIMATE_FADE_IN',
  'ANIMATE_FROM_RIGHT',
  'ANIMATE_TO_DOWN',
  'ANIMATE_FROM_DOWN',
);
export type AnimationType = keyof typeof AnimationType;

/** The kinds of pages that show the status of a payment. */
export const TransactionMode = sameText('UPI', 'REWARDS', 'AUTOPAY');
export type TransactionMode = keyof typeof TransactionMode;

/** Things that a page can do by itself after it has opened. */
export const NudgeTypes = sameText(
  'TOAST',
  'AUDIO',
  'BOTTOMSHEET',
  'INTENTCLOSE',
  'INTENT_CLOSE_NUDGE',
  'INAPPREVIEW',
);
export type NudgeTypes = keyof typeof NudgeTypes;
