import {
  NavigationContext,
  NavigationRouteContext,
  type NavigationProp,
  type ParamListBase,
} from '@react-navigation/native';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import { TransactionHistory } from '../list/TransactionHistory';
import { LedgerPage } from './TransactionHistoryPage';

jest.mock('../list/TransactionHistory', () => ({ TransactionHistory: jest.fn(() => null) }));
jest.mock('../sync/useNativeLedgerSync', () => ({ useNativeLedgerSync: () => undefined }));

const navigation = {
  isFocused: () => true,
  addListener: () => () => undefined,
} as unknown as NavigationProp<ParamListBase>;

test('when the user types a letter, the list is only drawn again with the results', async () => {
  const page = { slots: [{ slotType: 'WIDGET' as const }] };
  await render(
    <Provider store={store}>
      <ContentComponentProvider>
        <NavigationContext value={navigation}>
          <NavigationRouteContext value={{ key: 'history', name: 'history' }}>
            <LedgerPage page={page} url="/history" isLoading={false} onRefresh={jest.fn()} />
          </NavigationRouteContext>
        </NavigationContext>
      </ContentComponentProvider>
    </Provider>,
  );
  const draw = jest.mocked(TransactionHistory);
  draw.mockClear();
  await fireEvent.changeText(screen.getByPlaceholderText('Search by name or number'), 'a');
  await waitFor(() => expect(draw.mock.lastCall?.[0].results).toBeDefined());
  expect(draw).toHaveBeenCalledTimes(1);
});
