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
  navigationTo,
  openAppPinPage,
  TriggerMPINTrackingEvent,
} from './appPinPages';
import { formatMillisecondsToDate, liftPinLock, lockPin, readPinLock } from './pinLock';

/** One visit to a PIN page. At the beginning of each visit, the user has all attempts again. */
export interface PinVisit {
  /** The number of attempts that the user has left, including the current one. */
  attemptsLeft: number;
  isOnline: boolean;
  /** Leads back to where the user came from, after the PIN has been entered or set. */
  retAction?: Action;
  navigationMode?: string;
  handler: HandleAction;
}

/** Tells why a PIN was not accepted, so that the user stays on the page. */
interface PinRefusal {
  /** Undefined if the page shows no message. */
  error?: string;
  attemptsLeft: number;
}

/** Handles the PIN that the user has submitted. Returns nothing if another page has opened. */
type SubmitPin = (pin: string, visit: PinVisit) => Promise<PinRefusal | undefined>;

const { MPINPermanentStore, MPINTemporaryStore } = KEYCHAIN_SERVICES;

const isAppPin = (pin: string) => validateKeychainPIN(pin, MPINPermanentStore);
const isNewPin = (pin: string) => validateKeychainPIN(pin, MPINTemporaryStore);

/** The messages below the digits. */
export const MPINValidationErrors = {
  INCORRECT_PIN: 'Incorrect App PIN',
  TOO_MANY_ATTEMPTS: 'All Attempts Exhausted, retry later',
  NO_INTERNET: 'No Internet Connection',
  DUPLICATE_PIN: "New App PIN can't be same as Old App PIN",
  /** This text is followed by the time at which the lock ends. */
  TOO_MANY_INCORRECT_ATTEMPTS: 'Too many incorrect login attempts, try again after',
  NOT_STORED: 'Your App PIN could not be saved, please try again',
  NO_ANSWER: 'Something went wrong, please try again',
} as const;

/** Handles the PIN that the user submits, for each PIN page. */
export const submissions: Record<MPINPageTypes, SubmitPin> = {
  EnterMPINPage: async (pin, visit) => {
    const isRight = await isAppPin(pin);
    const lockedUntil = await readPinLock();
    const isLocked = lockedUntil !== undefined;
    switch (judgeEnteredPin({ isRight, ...visit }, { isLocked, ...visit })) {
      case 'LOCKED':
        return lockedOut(lockedUntil ?? 0);
      case 'LOCK':
        return lockedOut(await lockPin());
      case 'OFFLINE':
        return refusal(visit, MPINValidationErrors.NO_INTERNET);
      case 'WRONG':
        return wrongPin(visit);
      case 'UNLOCK':
        unlockAndContinue(visit);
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
    const verdict = judgeRepeatedPin({ isRight: await isNewPin(pin), ...visit });
    if (verdict !== 'RIGHT') {
      return refusedRepeat(verdict, visit);
    }
    if (!(await savePINToKeychain(pin, MPINPermanentStore))) {
      return refusal(visit, MPINValidationErrors.NOT_STORED);
    }
    await liftPinLock();
    const next = visit.retAction ?? currentState()?.Auth.landingPageAction?.action;
    if (next?.url === '/homepage') {
      // The user has to enter the new PIN once more to unlock the app. Links and notifications wait
      // until then.
      dispatch(setAuthenticationState('ROUTED_TO_MPIN'));
      openAppPinPage('EnterMPINPage', visit, { mode: 'clear' });
    } else {
      if (next?.url) {
        TriggerMPINTrackingEvent('ConfirmMPINPage');
      }
      // Other landing pages open over the home tab. The page for binding the phone opens alone, and
      // on a route of its own.
      const url = next?.url === SIM_PAGE ? SIM_PAGE : visit.retAction?.url;
      unlockApp((landing) => (url ? openPageAfterNewPin(url, visit) : openAfterUnlocking(landing)));
    }
    return undefined;
  },

  OldMPINPage: async (pin, visit) => {
    const verdict = judgeRepeatedPin({ isRight: await isAppPin(pin), ...visit });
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

/** The result of comparing a submitted PIN with the stored one. */
interface PinAttempt {
  isRight: boolean;
  /** The number of attempts that the user had left, including this one. */
  attemptsLeft: number;
}

/**
 * Decides what follows when the user has entered a PIN to unlock the app. Too many wrong PINs lock
 * the app for a day. During that time, even the right PIN is refused.
 */
export function judgeEnteredPin(
  { isRight, attemptsLeft }: PinAttempt,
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

/**
 * Decides what follows when the user has repeated a new PIN, or entered the old one to change it.
 */
export function judgeRepeatedPin({
  isRight,
  attemptsLeft,
}: PinAttempt): 'RIGHT' | 'WRONG' | 'EXHAUSTED' {
  if (isRight) {
    return 'RIGHT';
  }
  return attemptsLeft <= 1 ? 'EXHAUSTED' : 'WRONG';
}

/** A refusal that doesn't cost the user an attempt. */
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

/**
 * Unlocks the app, and runs `retAction`. Without one, the page that was waiting opens, or else the
 * home tab.
 */
function unlockAndContinue({ retAction, navigationMode, handler }: PinVisit): void {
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
function openPageAfterNewPin(url: string, visit: PinVisit): void {
  if (url === SIM_PAGE) {
    void visit.handler(navigationTo(url), { mode: 'clear', route: Routes.SIMSelection });
    return;
  }
  void visit.handler(navigationTo(url), { mode: '' });
  // The user must not get back to the PIN pages, because the PIN is set now.
  forgetRoute(Routes.MPIN);
}
