import { paymentCases } from '@/money/payments/paymentCases';
import { ActionTypes } from '@/network/wire/actionTypes';
import { findActionCase } from '@/serverPages/actions/actionCases';
import { callServer } from '@/serverPages/actions/serverCalls';
import { webPageCases } from '@/serverPages/webPages/webPageCases';
import './features';

test('the app runs all of its own action types itself, except for these', () => {
  const own = [...Object.values(ActionTypes), ...Object.keys({ ...paymentCases, ...webPageCases })];
  expect(own.filter((type) => findActionCase(type) === callServer)).toEqual([
    'API_CALL',
    'LOGIN',
    'KVCBC__UPSWING_INVOKE_SDK',
    // The next types are steps within other actions.
    'CLIENT_REGISTER_CL_SYNC_ARPC_GET_BALANCE_ACTION',
    'CLIENT_UPI_LITE_REGISTER_ARPC',
    'CLIENT_GET_LITE_BALANCE',
    'DISABLED',
    'KVUPI__UPI_LITE_BALANCE_UPDATE',
    'CLIENT_CAROUSEL_NEXT_ITEM',
  ]);
});
