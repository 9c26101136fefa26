import { render, screen, userEvent } from '@testing-library/react-native';
import type { CardWidgetData } from '@/network/wire/showcase';
import { CardWidget } from './CardWidget';

const mockTap = jest.fn();
jest.mock('@/serverPages/actions/useTapAction', () => ({ useTapAction: () => mockTap }));

const action = { type: 'PAY' };
const value = { title: { value: { text: 'Rent' } } };

test.each<[CardWidgetData, number, (typeof action)[][]]>([
  [{ card: { value, action } }, 1, [[action]]],
  [{ card: { value } }, 1, []],
  [{ card: { action } }, 0, []],
  [{}, 0, []],
])('a widget with %j draws %i cards, and tapping them runs %j', async (widgetData, cards, taps) => {
  mockTap.mockClear();
  await render(<CardWidget widgetData={widgetData} dataId="a" />);
  const titles = screen.queryAllByText('Rent');
  expect(titles).toHaveLength(cards);
  for (const title of titles) {
    await userEvent.press(title);
  }
  expect(mockTap.mock.calls).toEqual(taps);
});
