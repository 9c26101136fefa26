import { tesselColors } from '@/designsystem/tokens/colors';
import type { Action } from '@/network/wire/action';
import type { RichActionCard } from '@/network/wire/card';
import type { Tracking } from '@/network/wire/tracking';
import type { ButtonValue } from '@/network/wire/value';
import { WIDGET_NAME } from '@/platform/analytics/eventNames';
import { staticImage } from '@/platform/assets/staticImage';
import { newId } from '@/platform/chance';
import {
  fetchReceiverBankDownDescription,
  fetchReceiverBankDownTitle,
} from '@/platform/remoteConfig/getters';
import { ClosePageAction } from '@/serverPages/actions/errorScreens/errorScreenActions';
import { RichActionCardView } from '@/serverPages/cards/RichActionCardView';

/** Opens a sheet that asks whether to pay although the payee's bank has many failures. */
export function createBankDownAction(onContinue: () => void): Action {
  const card = lowSuccessProps(onContinue);
  return {
    type: 'NAVIGATION',
    url: '/client/bottomsheet/lowSuccess',
    screenType: 'BottomSheet',
    loginType: 'LOGIN_NOT_REQUIRED',
    tracking: trackingOf('ReceiverDown_pg_ld'),
    params: { requestContext: { visible: true, children: <RichActionCardView {...card} /> } },
  };
}

export function lowSuccessProps(onContinue: () => void): RichActionCard {
  return {
    type: '',
    orientation: 'PORTRAIT',
    style: { backgroundColor: gray[50] },
    icon: {
      source: staticImage('onboarding/alert-square.png'),
      width: 24,
      height: 24,
      containerViewType: 'SQUARE',
      style: { borderColor: error[200] },
    },
    iconSize: 'LARGE',
    iconBackgroundColor: error[100],
    title: {
      value: {
        text: fetchReceiverBankDownTitle(),
        style: { fontSize: 20, lineHeight: 24, fontWeight: 'bold', color: gray[800] },
        containerStyle: { marginTop: 16 },
      },
    },
    description: {
      value: {
        text: fetchReceiverBankDownDescription(),
        style: { fontSize: 16, lineHeight: 20, fontWeight: 'medium', color: gray[500] },
        containerStyle: { marginTop: 8, marginBottom: 16 },
      },
    },
    buttons: [
      {
        value: { ...button, title: 'No', buttonViewType: 'OUTLINE' },
        action: { ...ClosePageAction, tracking: trackingOf('ReceiverDownBackClicked_wd_it') },
      },
      {
        value: { ...button, title: 'Yes', buttonViewType: 'SOLID', buttonColor: primary },
        action: {
          type: 'CALLBACK_FUNCTION',
          params: { callback: onContinue },
          tracking: trackingOf('ReceiverDownContinueClicked_wd_it'),
          loginType: 'LOGIN_NOT_REQUIRED',
        },
      },
    ],
  };
}

const trackingOf = (en: string): Tracking => ({
  en,
  iid: `${WIDGET_NAME.BOTTOMSHEET_WIDGET}-${newId()}`,
  wn: WIDGET_NAME.BOTTOMSHEET_WIDGET,
  pn: 'ReceiverDown',
  ck: '',
  cv: '',
  isOpeFlow: 'true',
});

const { gray, error, primary } = tesselColors;

const button: ButtonValue = {
  buttonSize: 'LARGE',
  buttonTextColor: gray[800],
  buttonTextWeight: 'semibold',
  buttonTextSize: 18,
  buttonTextLineHeight: 22,
  style: { flex: 1 },
};
