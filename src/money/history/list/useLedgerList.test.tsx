import { useIsFocused } from '@react-navigation/native';
import { act, renderHook } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { createLedgerList } from './ledgerList';
import { useLedgerList } from './useLedgerList';

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual<object>('@react-navigation/native'),
  useIsFocused: jest.fn(),
}));
jest.mock('./ledgerList', () => ({ createLedgerList: jest.fn() }));

test('the list is followed while its screen is in front, and reloads for a new data id', async () => {
  const told: string[] = [];
  jest.mocked(createLedgerList).mockReturnValue({
    getView: () => undefined,
    subscribe: () => () => undefined,
    readMore: () => undefined,
    reload: () => told.push('reload'),
    follow: (isOnline: boolean) => {
      told.push(isOnline ? 'online' : 'offline');
      return () => told.push('left');
    },
  } as never);
  const take = () => told.splice(0).join(' ');
  const isInFront = (value: boolean) => jest.mocked(useIsFocused).mockReturnValue(value);

  isInFront(true);
  const { rerender } = await renderHook(
    ({ dataId }: { dataId: string }) => useLedgerList(undefined, dataId),
    {
      initialProps: { dataId: '' },
      wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
    },
  );
  await rerender({ dataId: 'one' });
  expect(take()).toBe('online');
  await rerender({ dataId: 'two' });
  expect(take()).toBe('reload');
  await act(async () => store.dispatch(updateInternetConnection(false)));
  expect(take()).toBe('left offline');

  isInFront(false);
  await rerender({ dataId: 'three' });
  expect(take()).toBe('left');
  isInFront(true);
  await rerender({ dataId: 'three' });
  expect(take()).toBe('offline reload');
});
