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
