import type { Action } from '@/network/wire/action';
import type { AppEntryRequestContext, UserStateResponse } from '@/network/wire/session';
import { action, navigate } from '../builders/action.ts';
import { parametersOf } from '../codes/paymentText.ts';
import { meera } from '../ledger/parties.ts';
import { askAmount, PAYEE_PAGE } from '../pages/amount.ts';
import { SIM_PAGE } from '../pages/onboarding.ts';
import type { User } from '../session/users.ts';

/** If another app asks for a payment to this address, the payment is refused before it begins. */
const REFUSED_PAYEE = 'refused@kavora';

/**
 * Tells the app which page to open at its start. Users who have to log in or to bind their phone do
 * that first. All others get the page that a link or another app asks for, or the home page.
 */
export function landingOf(
  user: User | undefined,
  entry: AppEntryRequestContext | undefined,
): UserStateResponse {
  // A referral link without a page doesn't change what the app shows.
  if (entry?.appEntryRequestType === 'BRANCH_DEEPLINK_NO_LPA') {
    return {};
  }
  const isActive = user?.isUPISessionActive ?? false;
  return {
    redirectAction: isActive ? pageForEntry(entry) : openAlone(user ? SIM_PAGE : '/login'),
    appEntryResponseContext: { invokeBiometric: isActive },
  };
}

const openAlone = (url: string) => navigate(url, { params: { mode: 'clear' } });

function pageForEntry(entry: AppEntryRequestContext | undefined): Action {
  const { appEntryRequestType, entryRequestURL = '' } = entry ?? {};
  if (appEntryRequestType === 'DEEPLINK') {
    return openLink(URL.parse(entryRequestURL, 'kavora://app'));
  }
  if (appEntryRequestType !== 'INTENT_PAY') {
    return openAlone('/homepage');
  }
  return parametersOf(entryRequestURL).pa === REFUSED_PAYEE
    ? action('CLIENT_INTENT_CLOSE', {
        params: {
          action: navigate('/demo/receipt?id=C9'),
          closeIntentData: { Status: 'FAILURE' },
          pageTimeout: 3000,
          requestContext: {},
        },
      })
    : navigate('/upi/mandate');
}

function openLink(link: URL | null): Action {
  if (link?.pathname === PAYEE_PAGE) {
    return askAmount('VPA', link.searchParams.get('pa') ?? meera.vpa);
  }
  return navigate(link ? link.pathname + link.search : '/homepage');
}
