import type { RunAction } from '@/actions/useActionHandler';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import { ownEntry } from '@/platform/json';
import type { MPINPageTypes } from '@/session/appPin';

interface PinPage {
  url: string;
  title: string;
  subtitle: string;
  /** How reports name the page. */
  names: { pn: string; pgid: string };
}

const login = 'To securely login to Kavora';

const pinPages: Record<MPINPageTypes, PinPage> = {
  SetMPINPage: {
    url: '/setMPIN',
    title: 'Set app password',
    subtitle: login,
    names: { pn: 'UPISetAppPin', pgid: 'kvupi-dynam-x995' },
  },
  EnterMPINPage: {
    url: '/enterMPIN',
    title: 'App password please',
    subtitle: login,
    names: { pn: '', pgid: '' },
  },
  ConfirmMPINPage: {
    url: '/confirmMPIN',
    title: 'Confirm app password',
    subtitle: 'Re-enter to double check',
    names: { pn: 'UPIConfirmAppPin', pgid: 'kvupi-dynam-x996' },
  },
  OldMPINPage: {
    url: '/changeMPIN',
    title: 'Enter old app password',
    subtitle: 'Current app password used to reset',
    names: { pn: 'OldAppPin', pgid: 'kvupi-dynam-x997' },
  },
  ResetMPINPage: {
    url: '/resetMPIN',
    title: 'Set new app password',
    subtitle: login,
    names: { pn: 'NewAppPin', pgid: 'kvupi-dynam-x998' },
  },
};

/** The page that asks for the PIN serves for any other type. */
export const findPinPage = (type: string): PinPage =>
  ownEntry(pinPages, type) ?? pinPages.EnterMPINPage;

/** Goes on to another PIN page, which leads on to where this one would have. */
export function openPinPage(
  page: MPINPageTypes,
  { handler, retAction }: { handler: RunAction; retAction?: Action },
  options?: ActionRequestParams,
): void {
  const route = { route: Routes.MPIN, mPinPageType: page, retAction };
  void handler(opening(pinPages[page].url), { ...route, ...options });
}

export function opening(url: string): Action {
  return { url, type: 'NAVIGATION', loginType: 'LOGIN_NOT_REQUIRED', tracking: {}, params: {} };
}

/** The user has gone on from a PIN page. */
export function reportPinPageDone(page: MPINPageTypes): void {
  const { Footer_Widget } = WIDGET_NAME;
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ACTION_CLICKED,
      eventName: EVENT_TYPE.WIDGET_INTERACTION,
      params: {
        en: EVENT_TYPE.WIDGET_INTERACTION,
        iid: `${Footer_Widget}-${newId()}`,
        wn: Footer_Widget,
        ...pinPages[page].names,
      },
    },
    ['Vurorov', 'Relic'],
  );
}
