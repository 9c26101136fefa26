import { unlockApp } from '@/entry/launch/gate';
import { openAfterUnlocking } from '@/entry/launch/landing';
import { forgetRoute } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import { Branch } from '@/platform/analytics/analyticsServices';
import { KEYCHAIN_SERVICES } from '@/platform/storage/secureStore';
import { currentState, dispatch } from '@/platform/storeRef';
import type { HandleAction } from '@/serverPages/actions/useActionHandler';
import { savePINToKeychain, validateKeychainPIN, type MPINPageTypes } from '@/session/appPin';
import { setAuthenticationState } from '@/session/AuthSlice';
import {
  MPINNavigationHandler,
  opening,
  openAppPinPage,
  TriggerMPINTrackingEvent,
} from './appPinPages';
import { formatMillisecondsToDate, liftPinLock, lockPin, readPinLock } from './pinLock';

/** One visit of a PIN page, which begins with all attempts. */
export interface PinVisit {
  /** The coming one included. */
  attemptsLeft: number;
  isOnline: boolean;
  /** What the user came from, and goes on to once the PIN is settled. */
  retAction?: Action;
  navigationMode?: string;
  handler: HandleAction;
}

/** Why the user stays on the page. */
interface PinRefusal {
  /** None when the page just stays as it is. */
  error?: string;
  attemptsLeft: number;
}

/** Nothing when the user has gone on. */
type SubmitPin = (pin: string, visit: PinVisit) => Promise<PinRefusal | undefined>;

const { MPINPermanentStore, MPINTemporaryStore } = KEYCHAIN_SERVICES;

const isAppPin = (pin: string) => validateKeychainPIN(pin, MPINPermanentStore);
const isCandidate = (pin: string) => validateKeychainPIN(pin, MPINTemporaryStore);

/** The texts under the digits. */
export const MPINValidationErrors = {
  INCORRECT_PIN: 'Incorrect App PIN',
  TOO_MANY_ATTEMPTS: 'All Attempts Exhausted, retry later',
  NO_INTERNET: 'No Internet Connection',
  DUPLICATE_PIN: "New App PIN can't be same as Old App PIN",
  /** The time of the unlocking follows. */
  TOO_MANY_INCORRECT_ATTEMPTS: 'Too many incorrect login attempts, try again after',
  NOT_STORED: 'Your App PIN could not be saved, please try again',
  NO_ANSWER: 'Something went wrong, please try again',
} as const;

/** What each PIN page does with the digits that it is given. */
export const submissions: Record<MPINPageTypes, SubmitPin> = {
  EnterMPINPage: async (pin, visit) => {
    const isRight = await isAppPin(pin);
    const lockedUntil = await readPinLock();
    const isLocked = lockedUntil !== undefined;
    switch (judgeEntry({ isRight, ...visit }, { isLocked, ...visit })) {
      case 'LOCKED':
        return lockedOut(lockedUntil ?? 0);
      case 'LOCK':
        return lockedOut(await lockPin());
      case 'OFFLINE':
        return refusal(visit, MPINValidationErrors.NO_INTERNET);
      case 'WRONG':
        return wrongPin(visit);
      case 'UNLOCK':
        goOn(visit);
        Branch.triggerCustomEvent({ eventName: 'User_Pin_success' });
        return undefined;
    }
  },

  SetMPINPage: async (pin, visit) => {
    if (!(await savePINToKeychain(pin, MPINTemporaryStore))) {
      return refusal(visit, MPINValidationErrors.NOT_STORED);
    }
    if (!visit.isOnline) {
      return refusal(visit);
    }
    const next = MPINNavigationHandler('SetMPINPage');
    TriggerMPINTrackingEvent(next);
    openAppPinPage(next, visit, { navigationMode: 'clear' });
    return undefined;
  },

  ConfirmMPINPage: async (pin, visit) => {
    const verdict = judgeRepeat({ isRight: await isCandidate(pin), ...visit });
    if (verdict !== 'RIGHT') {
      return refusedRepeat(verdict, visit);
    }
    if (!(await savePINToKeychain(pin, MPINPermanentStore))) {
      return refusal(visit, MPINValidationErrors.NOT_STORED);
    }
    await liftPinLock();
    const next = visit.retAction ?? currentState()?.Auth.landingPageAction?.action;
    if (next?.url === '/homepage') {
      // Entering it once more unlocks the app; until then links and notifications wait.
      dispatch(setAuthenticationState('ROUTED_TO_MPIN'));
      openAppPinPage('EnterMPINPage', visit, { mode: 'clear' });
    } else {
      if (next?.url) {
        TriggerMPINTrackingEvent('ConfirmMPINPage');
      }
      // A landing page opens over the home tab, but binding the phone has a screen of its own.
      const url = next?.url === SIM_PAGE ? SIM_PAGE : visit.retAction?.url;
      unlockApp((landing) => (url ? followNewPin(url, visit) : openAfterUnlocking(landing)));
    }
    return undefined;
  },

  OldMPINPage: async (pin, visit) => {
    const verdict = judgeRepeat({ isRight: await isAppPin(pin), ...visit });
    if (verdict !== 'RIGHT') {
      return refusedRepeat(verdict, visit);
    }
    TriggerMPINTrackingEvent('OldMPINPage');
    openAppPinPage(MPINNavigationHandler('OldMPINPage'), visit);
    return undefined;
  },

  ResetMPINPage: async (pin, visit) => {
    if (await isAppPin(pin)) {
      return refusal(visit, MPINValidationErrors.DUPLICATE_PIN);
    }
    if (!(await savePINToKeychain(pin, MPINTemporaryStore))) {
      return refusal(visit, MPINValidationErrors.NOT_STORED);
    }
    TriggerMPINTrackingEvent('ResetMPINPage');
    openAppPinPage('ConfirmMPINPage', visit);
    return undefined;
  },
};

/** A PIN that the user has typed in full. */
interface PinTry {
  isRight: boolean;
  /** This one included. */
  attemptsLeft: number;
}

/** Where the app asks for its PIN: too many wrong ones lock it for a day, to the right one too. */
export function judgeEntry(
  { isRight, attemptsLeft }: PinTry,
  { isLocked, isOnline }: { isLocked: boolean; isOnline: boolean },
): 'LOCKED' | 'UNLOCK' | 'OFFLINE' | 'LOCK' | 'WRONG' {
  if (isLocked) {
    return 'LOCKED';
  }
  if (isRight) {
    return isOnline ? 'UNLOCK' : 'OFFLINE';
  }
  return attemptsLeft <= 1 ? 'LOCK' : 'WRONG';
}

/** Where a PIN is repeated or changed. */
export function judgeRepeat({ isRight, attemptsLeft }: PinTry): 'RIGHT' | 'WRONG' | 'EXHAUSTED' {
  if (isRight) {
    return 'RIGHT';
  }
  return attemptsLeft <= 1 ? 'EXHAUSTED' : 'WRONG';
}

/** One that costs no attempt. */
const refusal = ({ attemptsLeft }: PinVisit, error?: string): PinRefusal => ({
  error,
  attemptsLeft,
});

const lockedOut = (unlocksAt: number): PinRefusal => ({
  error: `${MPINValidationErrors.TOO_MANY_INCORRECT_ATTEMPTS} ${formatMillisecondsToDate(unlocksAt)}`,
  attemptsLeft: 0,
});

const wrongPin = ({ attemptsLeft }: PinVisit): PinRefusal => ({
  error: MPINValidationErrors.INCORRECT_PIN,
  attemptsLeft: attemptsLeft - 1,
});

const refusedRepeat = (verdict: 'WRONG' | 'EXHAUSTED', visit: PinVisit): PinRefusal =>
  verdict === 'WRONG'
    ? wrongPin(visit)
    : { error: MPINValidationErrors.TOO_MANY_ATTEMPTS, attemptsLeft: 0 };

/** Opens what the user came for; else the page that waited for the unlocking, or the home tab. */
function goOn({ retAction, navigationMode, handler }: PinVisit): void {
  unlockApp((landing) => {
    if (retAction) {
      const mode = navigationMode ?? 'clear';
      void handler(retAction, { mode, refreshPage: 'SOFT_REFRESH' });
    } else {
      openAfterUnlocking(landing);
    }
  });
}

const SIM_PAGE = '/upi/onboard/sim_select';

/** Opens the page for which the user had to set a PIN. */
function followNewPin(url: string, visit: PinVisit): void {
  if (url === SIM_PAGE) {
    void visit.handler(opening(url), { mode: 'clear', route: Routes.SIMSelection });
    return;
  }
  void visit.handler(opening(url), { mode: '' });
  // Going back must not lead to a PIN that is settled.
  forgetRoute(Routes.MPIN);
}
