/*
 * The tests run the binding actions once as Android and once as iOS, and compare the list of
 * effects that they have. The mocked navigation and the fake view write to the same list, so it
 * shows whether a request was posted or a page was opened.
 */
import type { ActionInvocation } from '@/serverPages/actions/ActionInvocation';
import { loadAs } from '@/testing/phoneVariants';

/**
 * Jest moves the mock above the imports and only accepts outer variables in it whose names start
 * with "mock".
 */
let mockOpened: unknown[];
jest.mock('@/navigation/navigationService', () => {
  // Records for example "reset errorScreen SOMETHING_WENT_WRONG". The address is only used if
  // there is no error type.
  const open =
    (how: string) =>
    (route: string, { url, errorScreenType }: { url: string; errorScreenType?: string }) =>
      void mockOpened.push([how, route, errorScreenType ?? url].join(' '));
  return { push: open('push'), resetNavigationStack: open('reset') };
});

/**
 * All modules are required in one callback, so that a test changes the same store and phone that
 * its actions use.
 */
const load = (system: 'android' | 'ios') =>
  loadAs(system, () => ({
    ...(require('./bindingCases') as typeof import('./bindingCases')),
    ...(require('@/app/store') as typeof import('@/app/store')),
    ...(require('@/session/AuthSlice') as typeof import('@/session/AuthSlice')),
    ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
  }));
const systems = { android: load('android'), ios: load('ios') };

// Android posts even without mobile data, because only iOS checks it.
test.each([
  ['android', 'off', ['post']],
  ['ios', 'on', ['post']],
  ['ios', 'off', ['reset errorScreen MOBILE_DATA_NOT_PRESENT']],
  ['ios', 'unknown', ['reset errorScreen SOMETHING_WENT_WRONG']],
] as const)(
  'binding on %s with mobile data %s leads to %j',
  async (system, mobileData, effects) => {
    const { phone, store, bindingCases, resetAuthenticationState } = systems[system];
    await phone.reset();
    store.dispatch(resetAuthenticationState());
    phone.modules.Connectivity.change({ hasMobileData: mobileData === 'on' });
    if (mobileData === 'unknown') {
      phone.reject('NetworkModule', 'isCellularDataConnected', new Error('no answer'));
    }
    mockOpened = [];
    // This promise never settles, so the action has to finish without waiting for it.
    const view = { startCall: () => new Promise(() => void mockOpened.push('post')) };
    await bindingCases.KVUPI__SIM_BINDING({
      action: { type: 'KVUPI__SIM_BINDING' },
      view,
    } as unknown as ActionInvocation);
    expect(mockOpened).toEqual(effects);
    const { authenticationState } = store.getState().Auth;
    expect(authenticationState === 'AUTHENTICATED').toBe(effects[0] === 'post');
  },
);

test.each([
  ['/upi/onboard/sim_select', '/upi/onboard/sim_select'],
  [undefined, '/simSelection'],
])('the action with the address %s opens the SIM page at %s', (url, opened) => {
  mockOpened = [];
  systems.android.bindingCases.ROUTE_SIM_SELECT({
    action: { type: 'ROUTE_SIM_SELECT', url },
  } as ActionInvocation);
  expect(mockOpened).toEqual([`push SIMSelection ${opened}`]);
});
