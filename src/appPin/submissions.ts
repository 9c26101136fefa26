import type { RunAction } from '@/actions/useActionHandler';
import { openLanding, unlockApp } from '@/launch/gate';
import { forgetRoute } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import { Branch } from '@/platform/analytics/analyticsServices';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import { KEYCHAIN_SERVICES } from '@/platform/storage/secureStore';
import {
  MPINNavigationHandler,
  type MPINPageTypes,
  savePINToKeychain,
  validateKeychainPIN,
} from '@/session/appPin';
import { liftPinLock, lockPin, lockText, MPINValidationErrors, readPinLock } from './pinLock';
import { MPINPageTrackingData } from './pinPages';

const { MPINPermanentStore, MPINTemporaryStore } = KEYCHAIN_SERVICES;

const isAppPin = (pin: string) => validateKeychainPIN(pin, MPINPermanentStore);
const isCandidate = (pin: string) => validateKeychainPIN(pin, MPINTemporaryStore);

/** What each PIN page does with the digits that it is given. */
export const submissions: Record<MPINPageTypes, SubmitPin> = {
  EnterMPINPage: async (pin, visit) => {
    const isRight = await isAppPin(pin);
    const lockedUntil = await readPinLock();
    const isLocked = lockedUntil !== undefined;
    switch (judgeEntry({ isRight, ...visit }, { isLocked, ...visit })) {
      case 'LOCKED':
        return { error: lockText(lockedUntil ?? 0), attemptsLeft: 0 };
      case 'LOCK':
        return { error: lockText(await lockPin()), attemptsLeft: 0 };
      case 'OFFLINE':
        return { error: MPINValidationErrors.NO_INTERNET, attemptsLeft: visit.attemptsLeft };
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
      return notStored(visit);
    }
    if (!visit.isOnline) {
      return { attemptsLeft: visit.attemptsLeft };
    }
    const next = MPINNavigationHandler('SetMPINPage');
    TriggerMPINTrackingEvent(next);
    openPinPage(next, visit, { navigationMode: 'clear' });
    return undefined;
  },

  ConfirmMPINPage: async (pin, visit) => {
    const verdict = judgeRepeat({ isRight: await isCandidate(pin), ...visit });
    if (verdict !== 'RIGHT') {
      return refusedRepeat(verdict, visit);
    }
    if (!(await savePINToKeychain(pin, MPINPermanentStore))) {
      return notStored(visit);
    }
    await liftPinLock();
    unlockApp((landing) => {
      const next = visit.retAction ?? landing?.action;
      if (next?.url) {
        followNewPin(next.url, visit);
      } else {
        openLanding(landing);
      }
    });
    return undefined;
  },

  OldMPINPage: async (pin, visit) => {
    const verdict = judgeRepeat({ isRight: await isAppPin(pin), ...visit });
    if (verdict !== 'RIGHT') {
      return refusedRepeat(verdict, visit);
    }
    TriggerMPINTrackingEvent('OldMPINPage');
    openPinPage(MPINNavigationHandler('OldMPINPage'), visit);
    return undefined;
  },

  ResetMPINPage: async (pin, visit) => {
    if (await isAppPin(pin)) {
      return { error: MPINValidationErrors.DUPLICATE_PIN, attemptsLeft: visit.attemptsLeft };
    }
    if (!(await savePINToKeychain(pin, MPINTemporaryStore))) {
      return notStored(visit);
    }
    TriggerMPINTrackingEvent('ResetMPINPage');
    openPinPage('ConfirmMPINPage', visit);
    return undefined;
  },
};

/** Opens what the user came for; else the page that waited for the unlocking, or the home tab. */
function goOn({ retAction, navigationMode, handler }: PinVisit): void {
  unlockApp((landing) => {
    if (retAction) {
      const mode = navigationMode ?? 'clear';
      void handler(retAction, { mode, refreshPage: 'SOFT_REFRESH' });
    } else {
      openLanding(landing);
    }
  });
}

/** Where a new PIN leads: home only by way of entering it once more. */
function followNewPin(url: string, visit: PinVisit): void {
  if (url === '/homepage') {
    openPinPage('EnterMPINPage', visit, { mode: 'clear' });
    return;
  }
  TriggerMPINTrackingEvent('ConfirmMPINPage');
  if (url === '/upi/onboard/sim_select') {
    open(url, visit, { mode: 'clear', route: Routes.SIMSelection });
    return;
  }
  open(url, visit, { mode: '' });
  // Going back must not lead to a PIN that is settled.
  forgetRoute(Routes.MPIN);
}

function open(url: string, { handler }: PinVisit, options: Parameters<PinVisit['handler']>[1]) {
  void handler(opening(url), options);
}

const wrongPin = ({ attemptsLeft }: PinVisit): PinRefusal => ({
  error: MPINValidationErrors.INCORRECT_PIN,
  attemptsLeft: attemptsLeft - 1,
});

const refusedRepeat = (verdict: 'WRONG' | 'EXHAUSTED', visit: PinVisit): PinRefusal =>
  verdict === 'WRONG'
    ? wrongPin(visit)
    : { error: MPINValidationErrors.TOO_MANY_ATTEMPTS, attemptsLeft: 0 };

const notStored = ({ attemptsLeft }: PinVisit): PinRefusal => ({
  error: MPINValidationErrors.NOT_STORED,
  attemptsLeft,
});

/** One visit of a PIN page, which begins with all attempts. */
export interface PinVisit {
  /** The coming one included. */
  attemptsLeft: number;
  isOnline: boolean;
  /** What the user came from, and goes on to once the PIN is settled. */
  retAction?: Action;
  navigationMode?: string;
  handler: RunAction;
}

/** Why the user stays on the page. */
interface PinRefusal {
  /** None when the page just stays as it is. */
  error?: string;
  attemptsLeft: number;
}

/** Nothing when the user has gone on. */
type SubmitPin = (pin: string, visit: PinVisit) => Promise<PinRefusal | undefined>;

const urls: Record<MPINPageTypes, string> = {
  SetMPINPage: '/setMPIN',
  EnterMPINPage: '/enterMPIN',
  ConfirmMPINPage: '/confirmMPIN',
  OldMPINPage: '/changeMPIN',
  ResetMPINPage: '/resetMPIN',
};

/** Goes on to another PIN page, which leads on to where this one would have. */
function openPinPage(
  page: MPINPageTypes,
  { handler, retAction }: PinVisit,
  options?: ActionRequestParams,
): void {
  const route = { route: Routes.MPIN, mPinPageType: page, retAction };
  void handler(opening(urls[page]), { ...route, ...options });
}

function opening(url: string): Action {
  return { url, type: 'NAVIGATION', loginType: 'LOGIN_NOT_REQUIRED', tracking: {}, params: {} };
}

/** Reports that the user has gone on from a PIN page. */
function TriggerMPINTrackingEvent(page: MPINPageTypes): void {
  const { Footer_Widget } = WIDGET_NAME;
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
      eventName: EVENT_TYPE.WIDGET_INTERACTION,
      params: {
        en: EVENT_TYPE.WIDGET_INTERACTION,
        iid: `${Footer_Widget}-${newId()}`,
        wn: Footer_Widget,
        ...MPINPageTrackingData[page],
      },
    },
    ['Vurorov', 'Relic'],
  );
}

/** A PIN that the user has typed in full. */
export interface PinTry {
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
