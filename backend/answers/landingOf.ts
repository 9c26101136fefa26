import type { Action } from '@/network/wire/action';
import type { AppEntryRequestContext, UserStateResponse } from '@/network/wire/session';
import { action, navigate } from '../builders/action.ts';
import { parametersOf } from '../codes/paymentText.ts';
import { meera } from '../ledger/parties.ts';
import { askAmount, PAYEE_PAGE } from '../pages/amount.ts';
import { SIM_PAGE } from '../pages/onboarding.ts';
import type { User } from '../session/users.ts';

/** A payment to this address is turned down before it begins. */
const REFUSED_PAYEE = 'refused@kavora';

/** Where the app opens: on the login page, on what an entry asks for, or at home. */
export function landingOf(
  user: User | undefined,
  entry: AppEntryRequestContext | undefined,
): UserStateResponse {
  // A referral that leads to no page changes nothing.
  if (entry?.appEntryRequestType === 'BRANCH_DEEPLINK_NO_LPA') {
    return {};
  }
  const isActive = user?.isUPISessionActive ?? false;
  return {
    redirectAction: isActive ? pageOf(entry) : toOpenAlone(user ? SIM_PAGE : '/login'),
    appEntryResponseContext: { invokeBiometric: isActive },
  };
}

const toOpenAlone = (url: string) => navigate(url, { params: { mode: 'clear' } });

function pageOf(entry: AppEntryRequestContext | undefined): Action {
  const { appEntryRequestType, entryRequestURL = '' } = entry ?? {};
  if (appEntryRequestType === 'DEEPLINK') {
    return openLink(URL.parse(entryRequestURL, 'kavora://app'));
  }
  if (appEntryRequestType !== 'INTENT_PAY') {
    return toOpenAlone('/homepage');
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
