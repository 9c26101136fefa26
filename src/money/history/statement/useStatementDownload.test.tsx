/*
 * Runs the download hook without a page, but with the app's store and a scripted server, and
 * checks when it requests a document and when it passes one on to be saved. Saving is mocked, so
 * the calls of `downloadBlobAsPdf` show what would have been saved. Mock calls and the simulated
 * phone are reset before each test.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { ActionResponse } from '@/network/wire/answer';
import type { StatusApi } from '@/network/wire/polling';
import { downloadBlobAsPdf } from '@/serverPages/sharing/downloadBlobAsPdf';
import { userSignedOut } from '@/session/session';
import { serveScripts } from '@/testing/testServers';
import { useStatementDownload } from './useStatementDownload';

// Replaces only `ENVIRONMENT` and keeps the other settings. Jest moves this call above the
// imports, so modules that read the setting while loading get this value too.
jest.mock('@/platform/settings/buildSettings', () => ({
  ...jest.requireActual<object>('@/platform/settings/buildSettings'),
  ENVIRONMENT: 'production',
}));
// Resolves to true, which the hook takes as saved, so it shows no error message.
jest.mock('@/serverPages/sharing/downloadBlobAsPdf', () => ({
  downloadBlobAsPdf: jest.fn(async () => true),
}));

const server = serveScripts();
beforeEach(async () => {
  jest.clearAllMocks();
  await phone.reset();
});

const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
const pdf = { headers: { 'content-type': 'application/octet-stream' }, body: '%PDF-1.4' };

const answer = (api?: StatusApi): ActionResponse => ({
  actionResponseContext: { type: 'OCTET_STREAM_DOWNLOAD_RESPONSE_PAGE_CLOSE', api },
});
/**
 * Each call makes a new context object. The hook tells answers apart by that object's identity, so
 * two calls count as two answers although their contents are equal.
 */
const named = () => answer({ url: 'statement', method: 'POST' });
const receive = (initialProps: ActionResponse) =>
  renderHook(useStatementDownload, { wrapper, initialProps });

test('each answer is downloaded once, however often the view renders', async () => {
  server.script([pdf]);
  const first = named();
  const { result, rerender } = await receive(first);
  // The copy is a new answer around the same context, so the hook must not start a second
  // download, neither now while the first is running nor after it has finished.
  await rerender({ ...first });
  expect(result.current).toBe(true);
  await waitFor(() => expect(result.current).toBe(false));
  await rerender({ ...first });
  // The answer has no `postRequestBody`, so the hook sends an empty object.
  expect(server.requests.map(({ body }) => body)).toEqual(['{}']);
  expect(downloadBlobAsPdf).toHaveBeenCalledTimes(1);

  await rerender(named());
  await waitFor(() => expect(result.current).toBe(false));
  expect(server.requests).toHaveLength(2);
});

test('an answer that names no document starts no download', async () => {
  server.script([]);
  const { result } = await receive(answer());
  expect(result.current).toBe(false);
  expect(server.requests).toEqual([]);
});

test('a statement that arrives after the user has left is not saved', async () => {
  // Holds the server's answer back until `resolve` is called, so that the user can sign out in
  // between.
  const { promise, resolve } = Promise.withResolvers<void>();
  server.script([{ ...pdf, after: promise }]);
  const { result } = await receive(named());
  // The hook starts to watch for a sign-out before it sends the request, so once the request is
  // here, the sign-out below can't come too early.
  await waitFor(() => expect(server.requests).toHaveLength(1));
  await act(async () => store.dispatch(userSignedOut()));
  resolve();
  await waitFor(() => expect(result.current).toBe(false));
  expect(downloadBlobAsPdf).not.toHaveBeenCalled();
  // Nothing was saved, but the user has left, so there must be no error message either.
  expect(store.getState().UiContext.snackbar).toBeUndefined();
});
