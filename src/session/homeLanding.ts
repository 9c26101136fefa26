import { Routes } from '@/navigation/Routes';
import type { LandingPageContext } from '@/network/wire/LandingPageContext';

/** The home tab, once the user has unlocked the app. */
export const homeLanding: LandingPageContext = {
  route: Routes.BottomTab,
  action: {
    url: '/homepage',
    type: 'NAVIGATION',
    tracking: {},
    loginType: 'LOGIN_NOT_REQUIRED',
    params: {},
  },
  invokeBiometric: true,
};
