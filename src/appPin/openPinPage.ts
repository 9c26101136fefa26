import type { MPINPageTypes } from '@/navigation/MPINPageTypes';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/Action';
import type { ActionRequestParams } from '@/network/wire/ActionRequestParams';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { WIDGET_NAME } from '@/platform/analytics/vocabulary/WIDGET_NAME';
import { newId } from '@/platform/chance/chance';
import { MPINPageTrackingData } from './MPINPageTrackingData';
import type { PinVisit } from './PinVisit';

const urls: Record<MPINPageTypes, string> = {
  SetMPINPage: '/setMPIN',
  EnterMPINPage: '/enterMPIN',
  ConfirmMPINPage: '/confirmMPIN',
  OldMPINPage: '/changeMPIN',
  ResetMPINPage: '/resetMPIN',
};

/** Goes on to another PIN page, which leads on to where this one would have. */
export function openPinPage(
  page: MPINPageTypes,
  { handler, retAction }: PinVisit,
  options?: ActionRequestParams,
): void {
  const route = { route: Routes.MPIN, mPinPageType: page, retAction };
  void handler(opening(urls[page]), { ...route, ...options });
}

export function opening(url: string): Action {
  return { url, type: 'NAVIGATION', loginType: 'LOGIN_NOT_REQUIRED', tracking: {}, params: {} };
}

/** Reports that the user has gone on from a PIN page. */
export function TriggerMPINTrackingEvent(page: MPINPageTypes): void {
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
