/*
 * Renders the grid with the real store, first without cards and then with one, to check that a
 * choice of nobody gives way to new data.
 */
import { render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import '@/app/features';
import { store } from '@/app/store';
import type { CardSummaryListData } from '@/network/wire/widget';
import { ClientSuggestedContactsList } from './ClientSuggestedContactsList';

test('an empty grid is filled when the page is refreshed and brings people', async () => {
  const grid = (widgetData: CardSummaryListData) => (
    <Provider store={store}>
      <ClientSuggestedContactsList widgetData={widgetData} />
    </Provider>
  );
  await render(grid({}));
  // The component draws nothing until its choice is made, so finding this card also proves that
  // the wait is over.
  expect(await screen.findByText('Self pay')).toBeOnTheScreen();
  const value = { type: 'RichCard', title: { value: { text: 'Meera' } } };
  // A rerender keeps the component mounted, and with it the earlier choice.
  await screen.rerender(grid({ renderableComponents: [{ value }] }));
  expect(screen.getByText('Meera')).toBeOnTheScreen();
});
