import type { ActionTypes } from '@/network/wire/actionTypes';
import type { ActionCase } from '@/serverPages/actions/ActionInvocation';
import { copyCardDetailUpswing } from './cardDetails';
import { Upswing } from './Upswing';

export const partnerCardCases = {
  // The page may show data that the user has changed on the partner's screens.
  KVCBC__UPSWING_TO_INVOKE_SDK: ({ view: { navigation } }) =>
    Upswing.invoke(() => navigation?.setParams({ refreshPage: 'SOFT_REFRESH' })),
  CLIENT_UPSWING_INVOKE_DEEPLINKS: ({ action }) => Upswing.initializeSdkViaDeeplink(action),
  CLIENT_INVOKE_UPSWING_SDK_FOR_SET_UPI_PIN: ({ action }) => copyCardDetailUpswing(action),
} satisfies Partial<Record<ActionTypes, ActionCase>>;
