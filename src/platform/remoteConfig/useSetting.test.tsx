import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { fetchQRScannerBg } from './getters';
import { remoteValue, updateConfigStore } from './RemoteConfigSlice';
import { useSetting } from './useSetting';

test('a view is drawn again when a setting that it uses arrives', async () => {
  const { result } = await renderHook(() => useSetting(fetchQRScannerBg), {
    wrapper: ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>,
  });
  expect(result.current).toBe('HALF_QR_WINDOW');
  await act(() => store.dispatch(updateConfigStore({ qr_scanner_bg: remoteValue('CHRISTMAS') })));
  expect(result.current).toBe('CHRISTMAS');
});
