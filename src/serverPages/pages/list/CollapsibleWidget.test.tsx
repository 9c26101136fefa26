import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import type { HeaderValue } from '@/network/wire/value';
import { CollapsibleWidget } from './CollapsibleWidget';

const closed: HeaderValue = { collapsible: true, collapsed: true };
const open: HeaderValue = { collapsible: true };

const group = (header: HeaderValue) => (
  <CollapsibleWidget header={{ ...header, titleValue: { text: 'Autopay' } }}>
    <Text>Card</Text>
  </CollapsibleWidget>
);

test.each<[string, HeaderValue, isPressed: boolean, fresh: HeaderValue, isShown: boolean]>([
  ['one that can’t be opened any more shows its cards', closed, false, {}, true],
  ['the same after the user has closed it', open, true, {}, true],
  ['one that nobody has touched follows the server', closed, false, open, true],
  ['one that the user has opened stays open', closed, true, closed, true],
  ['one that the user has closed stays closed', open, true, open, false],
])('groups of a fresh page: %s', async (_, copy, isPressed, fresh, isShown) => {
  jest.useFakeTimers();
  await render(group(copy));
  if (isPressed) {
    await fireEvent.press(screen.getByText('Autopay'));
    await act(async () => jest.advanceTimersByTime(300));
  }
  await screen.rerender(group(fresh));
  const card = screen.queryByText('Card', { includeHiddenElements: false });
  expect(Boolean(card)).toBe(isShown);
  jest.useRealTimers();
});
