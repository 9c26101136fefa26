import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store/store';
import { useApiCallMutation, useLazyFetchPageQuery } from './Aapi';
import { endWithoutAnswer } from './endWithoutAnswer';

const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
const keptCalls = () => Object.keys(store.getState().aapi.mutations);

test('a view shows the call that it made last, and the store keeps that answer alone', async () => {
  const answers = new Map<string, () => void>();
  globalThis.fetch = (_, init) =>
    new Promise((resolve) => {
      const body = init?.body as string;
      answers.set(body, () => resolve(new Response(`{"RESPONSE":${body}}`)));
    });
  const { result, unmount } = await renderHook(() => useLazyFetchPageQuery(), { wrapper });
  const open = (pageUri: string) =>
    act(() => ({ made: result.current[0]({ payload: { pageUri }, noTimeout: true }) }));
  const first = await open('/first');
  const second = await open('/second');
  expect(result.current[1]).toMatchObject({ isLoading: true, status: 'pending' });
  await waitFor(() => expect(answers.size).toBe(2));

  for (const { made } of [second, first]) {
    await act(async () => {
      answers.get(JSON.stringify(made.arg.originalArgs.payload))?.();
      await made;
    });
    expect(result.current[1]).toMatchObject({
      data: { RESPONSE: { pageUri: '/second' } },
      originalArgs: { payload: { pageUri: '/second' } },
      isSuccess: true,
    });
  }
  expect(result.current[1].data).toBe((await second.made).data);
  expect(keptCalls()).toEqual([second.made.requestId]);
  await unmount();
  expect(keptCalls()).toEqual([]);
});

test('a view whose result is held back stops loading, without data', async () => {
  globalThis.fetch = () => new Promise(() => undefined);
  const { result } = await renderHook(() => useApiCallMutation(), { wrapper });
  const payload = { actionRequestContext: { type: 'ANY' } };
  const call = await act(() => ({ started: result.current[0]({ payload, noTimeout: true }) }));
  await waitFor(() => expect(result.current[1].isLoading).toBe(true));

  await act(async () => store.dispatch(endWithoutAnswer(call.started)));
  expect(result.current[1]).toMatchObject({ isLoading: false, isSuccess: false, isError: false });
  call.started.abort();
});
