import type { StackNavigationOptions } from '@react-navigation/stack';
import type { ComponentType } from 'react';

import { amountOptions } from './amountOptions';
import {
  errorOptions,
  overlay,
  pageOptions,
  transparentOverlay,
  withoutHeader,
} from './screenOptions';

import { Routes } from '@/navigation/Routes';
import type { HeaderSetting } from '@/pages/root/headerOptions';
import { RootPage } from '@/pages/root/RootPage';
import { lazyView } from '@/platform/view/lazyView';

interface RouteEntry {
  name: Routes;
  /** Most are loaded when the route is first opened. None yet: one common page names the route. */
  screen?: ComponentType;
  options?:
    | StackNavigationOptions
    | ((route: { params?: object }, setting: HeaderSetting) => StackNavigationOptions);
  initialParams?: object;
}

/** Which parameters a screen reads is between it and those who open it. */
function screen<Props extends object>(load: () => Promise<ComponentType<Props>>): ComponentType {
  return lazyView(load) as ComponentType;
}

/** Every route of the root stack. */
export const routeTable: readonly RouteEntry[] = [
  { name: Routes.BottomTab, options: withoutHeader },
  { name: Routes.Nudge, options: overlay },
  { name: Routes.UPIRoute, options: overlay },
  {
    name: Routes.ErrorScreen,
    screen: screen(async () => (await import('@/actions/errorScreens/ErrorPage')).ErrorPage),
    options: errorOptions,
  },
  { name: Routes.BottomSheet, options: transparentOverlay },
  { name: Routes.SIMSelection },
  {
    name: Routes.Home,
    // Every start shows a page, so its code comes with the start.
    screen: RootPage as ComponentType<never> as ComponentType,
    options: pageOptions,
    initialParams: { url: '/login' },
  },
  { name: Routes.ScanAndPay, options: withoutHeader },
  { name: Routes.MPIN, initialParams: { MPINPageType: 'EnterMPINPage' } },
  { name: Routes.SearchScreen },
  { name: Routes.ChooseToPay, options: transparentOverlay },
  { name: Routes.FilterBottomSheet, options: transparentOverlay },
  { name: Routes.ClientBottomSheet, options: transparentOverlay },
  { name: Routes.P2PTxnBottomSheet, options: transparentOverlay },
  { name: Routes.BuisnessDeclineBottomSheet, options: transparentOverlay },
  { name: Routes.AmountInput, options: amountOptions },
  { name: Routes.AmountInputV2, options: amountOptions },
  { name: Routes.InAppNotificationScreen, options: overlay },
  { name: Routes.IntentPay, options: overlay },
  { name: Routes.DeepLinkRoute, options: overlay },
  { name: Routes.LOGIN_CVP, options: withoutHeader },
];
