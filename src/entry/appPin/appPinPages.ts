import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { ActionRequestParams } from '@/network/wire/actionCall';
import type { HeaderValue } from '@/network/wire/value';
import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE, WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import { ownEntry } from '@/platform/json';
import type { HandleAction } from '@/serverPages/actions/useActionHandler';
import type { MPINPageTypes } from '@/session/appPin';

/** The texts of a PIN page, and the limits for its digits and attempts. */
export interface MPINPageData {
  header: HeaderValue;
  mpinInputProps: { maxLength: number; maxRetries: number };
}

const login = 'To securely login to Kavora';

const pageData: Record<MPINPageTypes, MPINPageData> = {
  SetMPINPage: page('Set app password', login),
  EnterMPINPage: page('App password please', login),
  ConfirmMPINPage: page('Confirm app password', 'Re-enter to double check'),
  OldMPINPage: page('Enter old app password', 'Current app password used to reset'),
  ResetMPINPage: page('Set new app password', login),
};

function page(title: string, subtitle: string): MPINPageData {
  return {
    header: {
      type: 'MPINPageData',
      titleValue: { text: title, type: 'MPINHeaderTitle', showClipboard: false },
      subTitleValue: { text: subtitle, type: 'MPINHeaderSubTitle', showClipboard: false },
      showActionButton: false,
      showHeader: true,
    },
    mpinInputProps: { maxLength: 4, maxRetries: 3 },
  };
}

export const MPINPageUtil = {
  /** Returns the data of a PIN page. Any other type gets the page that asks for the PIN. */
  SelectPageData: (type: string): MPINPageData =>
    ownEntry(pageData, type) ?? pageData.EnterMPINPage,
};

const pageUrls: Record<MPINPageTypes, string> = {
  SetMPINPage: '/setMPIN',
  EnterMPINPage: '/enterMPIN',
  ConfirmMPINPage: '/confirmMPIN',
  OldMPINPage: '/changeMPIN',
  ResetMPINPage: '/resetMPIN',
};

/** The names of the pages in analytics events. */
export const MPINPageTrackingData: Record<MPINPageTypes, { pn: string; pgid: string }> = {
  SetMPINPage: { pn: 'UPISetAppPin', pgid: 'kvupi-dynam-x995' },
  EnterMPINPage: { pn: '', pgid: '' },
  ConfirmMPINPage: { pn: 'UPIConfirmAppPin', pgid: 'kvupi-dynam-x996' },
  OldMPINPage: { pn: 'OldAppPin', pgid: 'kvupi-dynam-x997' },
  ResetMPINPage: { pn: 'NewAppPin', pgid: 'kvupi-dynam-x998' },
};

const nextPages: Partial<Record<MPINPageTypes, MPINPageTypes>> = {
  SetMPINPage: 'ConfirmMPINPage',
  OldMPINPage: 'ResetMPINPage',
};

/** Returns the type of the next page. A page without a successor is followed by itself. */
export function MPINNavigationHandler(page: MPINPageTypes): MPINPageTypes {
  return nextPages[page] ?? page;
}

/** Opens another PIN page, which gets the `retAction` of this one. */
export function openAppPinPage(
  page: MPINPageTypes,
  { handler, retAction }: { handler: HandleAction; retAction?: Action },
  options?: ActionRequestParams,
): void {
  const route = { route: Routes.MPIN, mPinPageType: page, retAction };
  void handler(navigationTo(pageUrls[page]), { ...route, ...options });
}

export function navigationTo(url: string): Action {
  return { url, type: 'NAVIGATION', loginType: 'LOGIN_NOT_REQUIRED', tracking: {}, params: {} };
}

/** Reports that the user has continued from a PIN page. */
export function TriggerMPINTrackingEvent(page: MPINPageTypes): void {
  const { Footer_Widget } = WIDGET_NAME;
  reportEvent('ACTION_CLICKED', EVENT_TYPE.WIDGET_INTERACTION, ['Vurorov', 'Relic'], {
    en: EVENT_TYPE.WIDGET_INTERACTION,
    iid: `${Footer_Widget}-${newId()}`,
    wn: Footer_Widget,
    ...MPINPageTrackingData[page],
  });
}
