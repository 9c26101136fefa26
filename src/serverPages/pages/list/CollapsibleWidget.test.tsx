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
  ['opens if it is no longer collapsible', closed, false, {}, true],
  ['opens if it is no longer collapsible, even if the user had closed it', open, true, {}, true],
  ['follows the server if the user hasn’t touched it', closed, false, open, true],
  ['stays open if the user has opened it', closed, true, closed, true],
  ['stays closed if the user has closed it', open, true, open, false],
])('when its page is fetched again, a group %s', async (_, copy, isPressed, fresh, isShown) => {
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
