import { waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { Aapi } from '@/network/client/Aapi';
import { setAapiBaseUrl } from '@/network/client/apiAddress';
import type { Action } from '@/network/wire/action';
import { dismissSnack } from '@/platform/ui/UiContextSlice';
import { startDevelopmentBackend } from '@/testing/testServers';
import type { ActionView } from './ActionInvocation';
import { callServer } from './serverCalls';

jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

let backend: Awaited<ReturnType<typeof startDevelopmentBackend>>;
const buttons = new Map<string, Action>();

const { apiCall, fetchPage } = Aapi.endpoints;
const view: ActionView = {
  startCall: (args) => store.dispatch(apiCall.initiate(args, { track: false })),
  setClientActionLoading: () => undefined,
  setDidCLActionFail: () => undefined,
  capture: {},
};

beforeAll(async () => {
  backend = await startDevelopmentBackend();
  setAapiBaseUrl(backend.origin);
  await callServer({
    action: { type: 'KVLOGIN__LOGIN', params: { mobileNumber: '9000000001' } },
    view,
  });
  await waitFor(() => expect(store.getState().Auth.SESSION?.isLoggedIn).toBe(true));

  const payload = { pageUri: '/dev/answers' };
  const page = await store.dispatch(fetchPage.initiate({ payload }, { track: false }));
  JSON.parse(JSON.stringify(page), (_, part: { value?: { title?: string }; action?: Action }) => {
    if (part?.action && part.value?.title) {
      buttons.set(part.value.title, part.action);
    }
    return part;
  });
});
afterAll(() => backend.stop());

test.each([
  ['Ask in plain JSON', 'application/json', 'false'],
  ['Ask, encrypted for a key', 'application/json', 'true'],
  ['Ask and hear in the symmetric form', 'text/plain;charset=utf-8', 'false'],
])('the app acts on the answer to "%s"', async (title, contentType, isEncrypted) => {
  const action = buttons.get(title);
  store.dispatch(dismissSnack());
  await backend.control.clearRequests();
  await callServer({ action: action ?? { type: 'NONE' }, view });
  await waitFor(() => expect(store.getState().UiContext.snackbar?.message).toBe('All done'));
  expect(await backend.control.requests()).toMatchObject([
    { headers: { 'content-type': contentType, 'x-request-encrypted': isEncrypted } },
  ]);
});

test('a login call is still marked as a login when its body is encrypted symmetrically', async () => {
  const startCall = jest.fn();
  const params = { mobileNumber: '9000000001', dexcEnabled: true };
  await callServer({ action: { type: 'KVLOGIN__LOGIN', params }, view: { ...view, startCall } });
  expect(startCall).toHaveBeenCalledWith(
    expect.objectContaining({ payload: expect.any(String), isLogin: true }),
  );
});
