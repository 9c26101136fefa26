/*
 * Sends the store's calls to a development backend that runs for the whole file and is reset
 * before each test. A test first sets through `backend.control` how the backend is to behave, then
 * makes calls, and at last compares the requests that arrived with what the store has kept. Each
 * test starts with a user who has just logged in, so that login counts in what the backend has
 * recorded.
 */
import { waitFor } from '@testing-library/react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { deleteCLStore } from '@/npci/CLContextSlice';
import { retrieveNPCIToken } from '@/npci/storedCredentials';
import { startDevelopmentBackend } from '@/testing/testServers';
import { Aapi } from './client/Aapi';
import { setAapiBaseUrl } from './client/apiAddress';
import type { ApiCallArgs } from './wire/actionCall';

jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));

let backend: Awaited<ReturnType<typeof startDevelopmentBackend>>;
beforeAll(async () => {
  backend = await startDevelopmentBackend();
  setAapiBaseUrl(backend.origin);
});
afterAll(() => backend.stop());

// The login must come last: it needs the backend already reset, and its session has to be in the
// store before a test reads it.
beforeEach(async () => {
  await Promise.all([backend.control.reset(), phone.reset()]);
  store.dispatch(deleteCLStore());
  await logIn();
  await waitFor(() => expect(session()?.isLoggedIn).toBe(true));
});

const mobileNumber = '9000000001';
const session = () => store.getState().Auth.SESSION;
const npci = () => store.getState().CLStore.clStore;
const call = (args: ApiCallArgs) =>
  store.dispatch(Aapi.endpoints.apiCall.initiate(args, { track: false }));
const logIn = () =>
  call({ payload: { actionRequestContext: { type: 'KVLOGIN__LOGIN', mobileNumber } } });
const page = (pageUri = '/homepage') =>
  store.dispatch(Aapi.endpoints.fetchPage.initiate({ payload: { pageUri } }, { track: false }));

test('an action is sent again if its answer was lost, but the backend carries it out only once', async () => {
  await backend.control.clearRequests();
  await backend.control.addRule({ times: 1, drop: true });
  expect(await logIn()).toMatchObject({ data: { RESPONSE: { actionSuccess: true } } });
  const ids = (await backend.control.requests()).map(({ headers }) => headers['x-request-id']);
  expect(ids).toEqual([ids[0], ids[0]]);
  // One sign-in comes from `beforeEach` and one from this test. If the repeated request had been
  // carried out as well, there would be a third.
  expect(await backend.control.signedIn()).toEqual([mobileNumber, mobileNumber]);
});

test('several calls can refresh an expired access token at the same time', async () => {
  const { at } = session() ?? {};
  await backend.control.outdateTokens();
  const pages = await Promise.all([page(), page()]);
  expect(pages).toMatchObject([{ data: {} }, { data: {} }]);
  await waitFor(() => expect(session()?.at).not.toBe(at));

  // A single request shows that the new token is accepted at once. A refused one would be followed
  // by a repeat.
  await backend.control.clearRequests();
  await page();
  expect(await backend.control.requests()).toHaveLength(1);
});

test('the NPCI token and key come with any answer, even after a refusal, and are renewed when they expire', async () => {
  await backend.control.setNpci({ tokenError: 'INVALID_TOKEN_CHALLENGE', lifetime: 0 });
  await Promise.all([page(), page(), page()]);
  await waitFor(() => expect(npci()?.npciKeyStore).toBeDefined());
  expect(npci()?.npciTokenStore).toBeUndefined();

  await backend.control.setNpci({ lifetime: 0 });
  await Promise.all([page(), page(), page()]);
  await waitFor(() => expect(npci()?.npciTokenStore).toBeDefined());
  expect(npci()?.challenge).toBeUndefined();
  // This token has a lifetime of 0, so the next call has to replace it. It is kept here for the
  // comparison below.
  const outdated = npci();

  await backend.control.setNpci({});
  await page();
  await waitFor(() => {
    expect(npci()?.npciTokenStore?.expiry).toBeGreaterThan(Date.now());
    expect(npci()?.npciKeyStore?.expiry).toBeGreaterThan(Date.now());
  });
  expect(npci()?.npciTokenStore?.token).not.toBe(outdated?.npciTokenStore?.token);
  expect(await retrieveNPCIToken()).toEqual(npci()?.npciTokenStore);

  // The library was asked only once for each challenge, although several calls needed it.
  const asked = phone.calls('RiloUpiHandlerModule', 'getChallenge').map(({ args }) => args[0]);
  // Seven page calls lead to three challenges. The first round got no token because of the set
  // error, so the second asks for 'initial' again. The last call already has a token, though an
  // expired one, and so asks for 'rotate'.
  expect(asked).toEqual(['initial', 'initial', 'rotate']);
});
