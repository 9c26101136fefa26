import type { StackNavigationOptions } from '@react-navigation/stack';
import type { ComponentType } from 'react';
import { Routes } from '@/navigation/Routes';
import { searchHeader } from '@/people/search/page/searchHeader';
import { lazyView } from '@/platform/ui/lazyView';
import type { HeaderSetting } from '@/serverPages/pages/root/pageHeader';
import { RootPage } from '@/serverPages/pages/root/RootPage';
import { BottomTab } from './BottomTab';
import {
  amountOptions,
  errorOptions,
  greyHeader,
  overlay,
  pageOptions,
  transparentOverlay,
  withoutHeader,
} from './screenOptions';

interface RouteEntry {
  name: Routes;
  /** The code of most screens is loaded when the route is first opened. */
  screen: ComponentType;
  options?:
    | StackNavigationOptions
    | ((route: { params?: object }, setting: HeaderSetting) => StackNavigationOptions);
  initialParams?: object;
}

/**
 * Loads a screen when it is first opened. The table ignores the props of the screens, which differ.
 */
function screen<Props extends object>(load: () => Promise<ComponentType<Props>>): ComponentType {
  return lazyView(load) as ComponentType;
}

/** Every route of the root stack. */
export const routeTable: readonly RouteEntry[] = [
  // The tabs are loaded at the start, because every start shows them.
  { name: Routes.BottomTab, screen: BottomTab, options: withoutHeader },
  {
    name: Routes.Nudge,
    screen: screen(async () => (await import('@/serverPages/pages/nudges/Nudges')).Nudges),
    options: overlay,
  },
  {
    name: Routes.UPIRoute,
    screen: screen(
      async () => (await import('@/money/payments/execution/UPIActionPage')).UPIActionPage,
    ),
    options: overlay,
  },
  {
    name: Routes.ErrorScreen,
    screen: screen(
      async () => (await import('@/serverPages/actions/errorScreens/ErrorScreen')).ErrorPage,
    ),
    options: errorOptions,
  },
  {
    name: Routes.BottomSheet,
    screen: screen(async () => (await import('@/serverPages/pages/SheetScreens')).BottomSheetRoute),
    options: transparentOverlay,
  },
  {
    name: Routes.SIMSelection,
    screen: screen(
      async () => (await import('@/entry/deviceBinding/SIMSelectionPage')).SIMSelectionPage,
    ),
    options: greyHeader,
  },
  {
    name: Routes.Home,
    screen: RootPage as ComponentType<never> as ComponentType,
    options: pageOptions,
    initialParams: { url: '/login' },
  },
  {
    name: Routes.ScanAndPay,
    screen: screen(async () => (await import('@/money/scan/ScanAndPay')).ScanAndPay),
    options: withoutHeader,
  },
  {
    name: Routes.MPIN,
    screen: screen(async () => (await import('@/entry/appPin/MPINPage')).MPINPage),
    options: greyHeader,
    initialParams: { MPINPageType: 'EnterMPINPage' },
  },
  {
    name: Routes.SearchScreen,
    screen: screen(async () => (await import('@/people/search/page/SearchPage')).SearchPage),
    options: ({ params }, setting) => ({ ...greyHeader, ...searchHeader(params, setting) }),
  },
  {
    name: Routes.ChooseToPay,
    screen: screen(
      async () => (await import('@/money/payments/chooseToPay/ChooseToPayPage')).ChooseToPayPage,
    ),
    options: transparentOverlay,
  },
  {
    name: Routes.FilterBottomSheet,
    screen: screen(
      async () => (await import('@/serverPages/pages/SheetScreens')).FilterBottomSheetPage,
    ),
    options: transparentOverlay,
  },
  {
    name: Routes.ClientBottomSheet,
    screen: screen(
      async () => (await import('@/serverPages/pages/SheetScreens')).BottomSheetPageWrapper,
    ),
    options: transparentOverlay,
  },
  {
    name: Routes.P2PTxnBottomSheet,
    screen: screen(
      async () => (await import('@/money/history/payee/P2PTransactionList')).P2PTransactionList,
    ),
    options: transparentOverlay,
  },
  {
    name: Routes.BuisnessDeclineBottomSheet,
    screen: screen(
      async () =>
        (await import('@/money/payments/decline/BuisnessDeclineBottomSheetPage'))
          .BuisnessDeclineBottomSheetPage,
    ),
    options: transparentOverlay,
  },
  {
    name: Routes.AmountInput,
    screen: screen(
      async () => (await import('@/money/payments/amount/AmountInputPage')).AmountInputPage,
    ),
    options: amountOptions,
  },
  {
    name: Routes.AmountInputV2,
    screen: screen(
      async () => (await import('@/money/payments/amount/AmountInputV2Page')).AmountInputV2Page,
    ),
    options: amountOptions,
  },
  {
    name: Routes.InAppNotificationScreen,
    screen: screen(
      async () =>
        (await import('@/serverPages/pages/root/InAppNotificationRoute')).InAppNotificationRoute,
    ),
    options: overlay,
  },
  {
    name: Routes.IntentPay,
    screen: screen(async () => (await import('@/entry/launch/EntryScreens')).IntentPay),
    options: overlay,
  },
  {
    name: Routes.DeepLinkRoute,
    screen: screen(async () => (await import('@/entry/launch/EntryScreens')).DeepLinkRoute),
    options: overlay,
  },
  {
    name: Routes.LOGIN_CVP,
    screen: screen(async () => (await import('@/entry/launch/LoginCvpScreen')).LoginCvpScreen),
    options: withoutHeader,
  },
];
