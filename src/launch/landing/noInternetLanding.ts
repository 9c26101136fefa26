import { Routes } from '@/navigation/Routes';
import type { LandingPageContext } from '@/network/wire/LandingPageContext';

/** The app was opened offline, and only the server knows where the entry leads. */
export const noInternetLanding = (): LandingPageContext => ({
  route: Routes.ErrorScreen,
  action: {
    url: '/errorScreen',
    type: 'NAVIGATION',
    tracking: {},
    loginType: 'LOGIN_NOT_REQUIRED',
    params: {},
  },
  screenParams: { errorScreenType: 'NO_INTERNET_APP_ENTRY' },
  invokeBiometric: false,
});

/** The entry still waits for its page. */
export const isNoInternetLanding = ({ screenParams }: LandingPageContext): boolean =>
  screenParams?.errorScreenType === 'NO_INTERNET_APP_ENTRY';
