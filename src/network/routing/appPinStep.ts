import { MPINPageTypes } from '@/navigation/MPINPageTypes';
import { navigate, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/Action';
import type { ActionResponseContext } from '@/network/wire/ActionResponseContext';
import { DeviceInfoManager } from '@/platform/device/DeviceInfoManager';
import { dispatch } from '@/platform/store/storeRef';
import { findAppPin } from '@/session/appPin';
import { authenticateUser } from '@/session/AuthSlice';

type PinStep = (url: string, retAction: Action) => Promise<void>;

const setPinPage = (retAction: Action) => ({
  url: '/setMPIN',
  retAction,
  MPINPageType: MPINPageTypes.SetMPINPage,
});

const stepOfUri = new Map<string | undefined, PinStep>([
  [
    '/set-app-pin',
    async (url, retAction) => {
      if (await DeviceInfoManager.isBiometricAvailable()) {
        resetNavigationStack(Routes.SIMSelection, { url });
        dispatch(authenticateUser());
      } else if ((await findAppPin()) === 'none') {
        resetNavigationStack(Routes.MPIN, setPinPage(retAction));
      } else {
        resetNavigationStack(Routes.SIMSelection, { url });
      }
    },
  ],
  [
    '/change-app-pin',
    async (_, retAction) => {
      const hasNoPin = (await findAppPin()) === 'none';
      navigate(
        Routes.MPIN,
        hasNoPin
          ? setPinPage(retAction)
          : { url: '/changeMPIN', retAction, MPINPageType: MPINPageTypes.OldMPINPage },
      );
    },
  ],
]);

/** The user sets or changes the app PIN, then goes on where the answer leads. */
export async function appPinStep({
  clientUri,
  postMpinExecutionAction: next,
}: ActionResponseContext<'KVUPI__CLIENT_MPIN_ACTION_RESPONSE'>): Promise<void> {
  if (next?.url) {
    await stepOfUri.get(clientUri)?.(next.url, next);
  }
}
