/*
 * Tests the contact list through what a user does and sees: whom a tap chooses while rows change,
 * how damaged data is handled, how the list grows, and which letters are highlighted. The helpers
 * split a tap into `touch` and `lift`, so that a test can render other contacts in between.
 * `choose` records the chosen contact, and `settle` gives the list and its requests time to
 * update.
 */
import '@shopify/flash-list/jestSetup';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { drawnViews } from '@/testing/drawnViews';
import type { ContactDetails } from './ContactDetails';
import { noLookUp, type ContactProviderType } from './contactList';
import { ContactListView } from './ContactListView';
import { HighlightedText } from './PrimitiveCardViewV2';

const ravi: ContactDetails = { id: '1', name: 'Ravi Menon', number: '+91 98765 00001' };
const meera: ContactDetails = { id: '2', name: 'Meera Iyer', number: '098765 00002' };
const choose = jest.fn();

/**
 * Returns the same tree for any data, so `rerender` updates the mounted list instead of starting a
 * new one.
 */
const listOf = (
  data: readonly ContactDetails[],
  kind: ContactProviderType = 'SEND_MONEY',
  text?: string,
) => (
  <Provider store={store}>
    <ContactListView
      kind={kind}
      list={{
        sections: [{ title: 'Contacts', data }],
        shows: 'CONTACTS',
        isCardOver: false,
        lookUp: noLookUp,
      }}
      searchQuery={text}
      onPress={choose}
    />
  </Provider>
);

/**
 * Matches only the start, because a row's label goes on after the name, as in "Ravi Menon, +91
 * 98765 00001".
 */
const buttonOf = (name: string) => screen.getByRole('button', { name: new RegExp(`^${name}`) });
const touch = (name: string) => fireEvent(buttonOf(name), 'startShouldSetResponderCapture');
const lift = (name: string) => fireEvent.press(buttonOf(name));
/** Presses a button without touching it, like a keyboard or a screen reader. */
const activate = (name: string) => fireEvent(buttonOf(name), 'click', { nativeEvent: {} });
const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 50)));

test('a tap chooses the contact who was touched, even if the rows have moved since', async () => {
  await render(listOf([ravi]));
  await touch('Ravi Menon');
  await screen.rerender(listOf([meera]));
  // The button has Meera's name by now, but the touch began on Ravi, so Ravi is expected. The
  // activation that follows has no touch of its own and counts for the contact on display.
  await lift('Meera Iyer');
  expect(choose).toHaveBeenLastCalledWith(ravi);
  await activate('Meera Iyer');
  expect(choose).toHaveBeenLastCalledWith(meera);
});

test('the press on a button and its loader belong to the contact who was touched', async () => {
  // The answer is held back so that the request is still running when the rows change again.
  const answer = Promise.withResolvers<Response>();
  const ask = jest.spyOn(globalThis, 'fetch').mockReturnValue(answer.promise);
  await render(listOf([ravi], 'WHITELISTED'));
  await touch('Request');
  await screen.rerender(listOf([meera], 'WHITELISTED'));
  // The touched contact is Ravi while the row shows Meera, so `isPressMeant` is false and no
  // request is sent.
  await lift('Request');
  await settle();
  expect(ask).not.toHaveBeenCalled();

  await activate('Request');
  await settle();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(buttonOf('Request')).toBeBusy();
  await screen.rerender(listOf([ravi], 'WHITELISTED'));
  expect(buttonOf('Request')).not.toBeBusy();
  answer.resolve(new Response('{}'));
  await settle();
});

test('a contact with damaged data is left out, and the others are listed', async () => {
  // React logs errors that a boundary catches, which would clutter the output.
  jest.spyOn(console, 'error').mockImplementation();
  // A number has no `trim`, so `labelOf` can't build a label from this name.
  const damaged = { ...ravi, name: 5 } as unknown as ContactDetails;
  await render(listOf([damaged, meera]));
  expect(screen.getAllByRole('button')).toEqual([buttonOf('Meera Iyer')]);
});

test('a row may still report its size after the list has become shorter', async () => {
  const layout = { nativeEvent: { layout: { x: 0, y: 100, width: 400, height: 72 } } };
  await render(listOf([ravi, meera]));
  const rows = screen.container.queryAll(
    ({ props }) => props.onLayout && props.style.position === 'absolute',
  );
  // The handler is taken before the list shrinks, and then called like a late layout event.
  const reportSize = rows.at(-1)!.props.onLayout as (event: typeof layout) => void;
  await screen.rerender(listOf([ravi]));
  expect(() => reportSize(layout)).not.toThrow();
});

test('a long list grows while the user scrolls, and starts again for a new text', async () => {
  // With the heading, there are 120 items. Pages of 50 give 50, 100 and then 120 rows, so the
  // heights are 5000, 10,000 and 12,000.
  const people = Array.from({ length: 119 }, (_, id) => ({ ...ravi, id: String(id) }));
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.container.queryAll(({ type }) => type === 'RCTScrollView')[0]!, {
      nativeEvent: { contentOffset: { x: 0, y } },
    });
  // The rows are in a box that is as high as all of them together. Each is 100 points high here.
  const length = () =>
    Math.max(...drawnViews('View').map(({ style }) => Number(style.height) || 0));
  await render(listOf(people));
  await settle();
  expect(length()).toBe(5000);
  await scrollTo(1000);
  await settle();
  expect(length()).toBe(10_000);
  await scrollTo(6000);
  await settle();
  expect(length()).toBe(12_000);
  // A new text sets the pages back to one, so 50 rows remain.
  await screen.rerender(listOf(people, 'SEND_MONEY', 'ravi'));
  await settle();
  expect(length()).toBe(5000);
});

// The third case guards the position of the mark: "İ" becomes longer in lower case, so "iyer" is
// at 5 in the lowered text but at 3 in the original. In the fourth, a space separates the typed
// digits, so nothing matches.
test.each([
  ['Meera Iyer', ' IY ', 'Iy'],
  ['Ravi Ravi', 'ravi', 'Ravi'],
  ['İİ Iyer', 'iyer', 'Iyer'],
  ['+91 98765', '9198', undefined],
  ['Meera', '  ', undefined],
])('in %j, the typed text %j highlights %j', async (text, searchQuery, marked) => {
  const highlightStyle = { color: 'blue' };
  await render(
    <Text>
      <HighlightedText {...{ text, searchQuery, highlightStyle }} />
    </Text>,
  );
  const blue = drawnViews('Text').filter(({ style }) => style.color === 'blue');
  expect(blue.map(({ children }) => children)).toEqual(marked ? [marked] : []);
  // Splitting the text around the mark must not lose any of it.
  expect(screen.getByText(text)).toBeTruthy();
});
