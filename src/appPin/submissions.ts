import { openLanding, unlockApp } from '@/launch/gate/unlockApp';
import { MPINNavigationHandler, type MPINPageTypes } from '@/navigation/MPINPageTypes';
import { forgetRoute } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { Branch } from '@/platform/analytics/Branch';
import { KEYCHAIN_SERVICES } from '@/platform/constants/KEYCHAIN_SERVICES';
import { savePINToKeychain, validateKeychainPIN } from '@/session/appPin';
import { judgeEntry, judgeRepeat } from './judgePin';
import { MPINValidationErrors } from './MPINValidationErrors';
import { opening, openPinPage, TriggerMPINTrackingEvent } from './openPinPage';
import { liftPinLock, lockPin, lockText, readPinLock } from './pinLock';
import type { PinRefusal, PinVisit, SubmitPin } from './PinVisit';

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
