import type { HeaderValue } from '@/network/wire/value';
import { MPINPageTypes } from '@/session/appPin';

export interface MPINPageData {
  header: HeaderValue;
  mpinInputProps: { maxLength?: number; maxRetries?: number };
}

const login = 'To securely login to Kavora';

const pages: Record<MPINPageTypes, MPINPageData> = {
  SetMPINPage: page('Set app password', login),
  EnterMPINPage: page('App password please', login),
  ConfirmMPINPage: page('Confirm app password', 'Re-enter to double check'),
  OldMPINPage: page('Enter old app password', 'Current app password used to reset'),
  ResetMPINPage: page('Set new app password', login),
};

export const MPINPageUtil = {
  /** What a PIN page says; the one that asks for the PIN serves for any other type. */
  SelectPageData: (type: string): MPINPageData =>
    Object.hasOwn(pages, type) ? pages[type as MPINPageTypes] : pages.EnterMPINPage,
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

/** How reports name the PIN pages. */
export const MPINPageTrackingData: Record<MPINPageTypes, { pn: string; pgid: string }> = {
  SetMPINPage: { pn: 'UPISetAppPin', pgid: 'kvupi-dynam-x995' },
  EnterMPINPage: { pn: '', pgid: '' },
  ConfirmMPINPage: { pn: 'UPIConfirmAppPin', pgid: 'kvupi-dynam-x996' },
  OldMPINPage: { pn: 'OldAppPin', pgid: 'kvupi-dynam-x997' },
  ResetMPINPage: { pn: 'NewAppPin', pgid: 'kvupi-dynam-x998' },
};
