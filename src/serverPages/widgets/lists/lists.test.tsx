/*
 * Draws the list widgets and checks which texts appear and which actions run. Most widgets are put
 * into a real stack navigator by `show`, with a content slot on each screen, while the group list
 * gets only a nested page and the Markdown texts stand alone. Actions end in `mockHandler` and
 * requests for more of a list end in a mocked `askForNextPart`, so no test needs a backend. The
 * handler is cleared before each test.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render, screen, userEvent } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { ContentComponent, ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { Action } from '@/network/wire/action';
import type { LinkUPIAccountsData } from '@/network/wire/list';
import { askForNextPart } from '@/serverPages/actions/askBackend';
import { NestedPageContext } from '@/serverPages/pages/list/PageList';
import { drawnViews } from '@/testing/drawnViews';
import { GroupListWidget } from './GroupListWidget';
import { KeyValueWidget } from './KeyValueWidget';
import { LinkUPIAccounts } from './LinkUPIAccounts';
import { MarkdownText } from './MarkdownText';
import { splitMarkdown } from './MarkdownWidget';

/**
 * Jest moves `jest.mock` above the imports and lets its factories use only those outer variables
 * whose names begin with `mock`, so the prefix has to stay.
 */
const mockHandler = jest.fn().mockResolvedValue(undefined);
jest.mock('@/serverPages/actions/useActionHandler', () => {
  // One object serves all calls of the hook, so the handler keeps its identity between renders and
  // doesn't set off effects that depend on it.
  const actionHandler = {
    // `mockHandler` is looked up when an action runs. Used directly, it would be read while the
    // imports are still loading, before it has a value. Only the action is passed on, so further
    // arguments of a handler call don't show up in the recorded calls.
    handler: (action: Action) => mockHandler(action) as Promise<void>,
    actionState: { isLoading: false },
    isCalling: () => false,
  };
  return { useActionHandler: () => actionHandler };
});
// Each request resolves to no answer at all, which `withAnswer` in `groupPages.ts` handles as a
// failure: the old context is kept and the long pause applies.
jest.mock('@/serverPages/actions/askBackend', () => ({
  askForNextPart: jest.fn().mockResolvedValue(undefined),
}));
jest.mock('@/designsystem/loader/LottiePageLoader', () => ({
  LOADER_TYPES: {},
  LottiePageLoader: () => null,
}));
// This forgets the calls but keeps the resolved value. The calls of `askForNextPart` are not
// cleared here, so the counts in the group list test need the tests before it to ask for nothing.
beforeEach(() => mockHandler.mockClear());

/**
 * `getByText` throws unless exactly one element matches, so each press also checks that the text
 * is there once.
 */
const press = (text: string) => userEvent.press(screen.getByText(text));

const Stack = createStackNavigator();
/**
 * The ref lets a test change the page from outside the drawn tree.
 */
const navigation = createNavigationContainerRef();

/** Draws a widget on a page with the slot below it. There is another page to navigate to. */
const show = (widget: ReactNode, otherPage?: ReactNode) =>
  render(
    <ContentComponentProvider>
      <NavigationContainer ref={navigation}>
        <Stack.Navigator screenOptions={{ animation: 'none' }}>
          {[widget, otherPage].map((body, index) => (
            <Stack.Screen key={index} name={`Page ${index}`}>
              {() => (
                <>
                  {body}
                  <ContentComponent />
                </>
              )}
            </Stack.Screen>
          ))}
        </Stack.Navigator>
      </NavigationContainer>
    </ContentComponentProvider>,
  );

describe('accounts to link', () => {
  const action = { type: 'CONTINUE' };
  // Without an argument `disabled` is undefined, which the widget has to treat differently from
  // `false`.
  const continueButton = (disabled?: boolean) => ({
    button: { value: { title: 'Continue', disabled }, action },
  });
  const showAccounts = (data: LinkUPIAccountsData, otherPage?: ReactNode) =>
    show(<LinkUPIAccounts widgetData={data} />, otherPage);

  test('the continue button is below the page while its screen is in front', async () => {
    const done = { button: { value: { title: 'Done' }, action } };
    await showAccounts(
      { continueButton: continueButton(false) },
      <LinkUPIAccounts widgetData={{ continueButton: done }} />,
    );
    await press('Continue');
    expect(mockHandler).toHaveBeenCalledWith(action);

    // The stack keeps the first page mounted under the second, so its button has to give way
    // without an unmount and come back without a new mount. The cast is needed because the ref was
    // created without a list of routes.
    await act(() => navigation.navigate('Page 1' as never));
    expect(screen.queryByText('Continue')).toBeNull();
    expect(screen.getByText('Done')).toBeTruthy();
    await act(() => navigation.goBack());
    expect(screen.getByText('Continue')).toBeTruthy();
  });

  test('the continue button is disabled unless the server enables it', async () => {
    await showAccounts({ continueButton: continueButton() });
    expect(screen.getByRole('button', { name: 'Continue' })).toBeDisabled();
  });

  test('a failure card replaces the accounts unless it is empty', async () => {
    const list = [{ value: { type: 'PrimitiveCard', title: { value: { text: 'SBI' } } } }];
    const failure = { title: { text: 'Try again' }, actionIcon: { source: 'arrow.png' } };
    await showAccounts({ sections: [{ list, failCard: { value: failure, action } }] });
    expect(screen.queryByText('SBI')).toBeNull();
    await press('Try again');
    expect(mockHandler).toHaveBeenCalledWith(action);

    // This card has an action but no value, so it counts as empty. `screen` now refers to this
    // second render, and the first one no longer matters.
    await showAccounts({ sections: [{ list, failCard: { action } }] });
    expect(screen.getByText('SBI')).toBeTruthy();
  });
});

test('a list of keys and values runs the actions of the buttons after its texts and below them', async () => {
  // The title doubles as the action type, so the recorded calls tell which button was pressed.
  const button = (title: string) => ({ value: { title }, action: { type: title } });
  await show(
    <KeyValueWidget
      widgetData={{
        keyValuePairs: [{ richTextValue: { text: 'asha@upi', actionButtons: [button('COPY')] } }],
        submitButton: { button: button('SEND') },
      }}
    />,
  );
  await press('COPY');
  await press('SEND');
  expect(mockHandler.mock.calls).toEqual([[{ type: 'COPY' }], [{ type: 'SEND' }]]);
});

test('a list that fits the screen asks again after a failure, with a longer pause each time', async () => {
  // The clock has to be faked before the widget is drawn, or the timers it starts would run in
  // real time.
  jest.useFakeTimers();
  // Nothing is laid out in a test, so the view is given a position: left 0, top 100 and width 360.
  jest
    .spyOn(View.prototype, 'measureInWindow')
    .mockImplementation((tell) => (tell as (...frame: number[]) => void)(0, 100, 360));
  const item = { id: 'rent', renderableComponent: { value: { type: 'PrimitiveCard' } } };
  await render(
    <NestedPageContext value>
      <GroupListWidget
        widgetData={{ items: [item], paginationContext: { paginationAction: { type: 'MORE' } } }}
      />
    </NestedPageContext>,
  );
  // Each row advances the clock and gives the total number of requests by then. The first request
  // fails at once, which sets a pause of 10 seconds: one request after 9 seconds, two after 11.
  // The second failure doubles the pause to 20 seconds, so the third request is due at about 30:
  // still two after 29 seconds, three after 31.
  for (const [seconds, calls] of [
    [9, 1],
    [2, 2],
    [18, 2],
    [2, 3],
  ] as const) {
    // The asynchronous variant lets promises settle between timers. The next pause can only begin
    // once the failed answer has been handled.
    await act(() => jest.advanceTimersByTimeAsync(seconds * 1000));
    expect(askForNextPart).toHaveBeenCalledTimes(calls);
  }
  jest.useRealTimers();
});

describe('Markdown', () => {
  // The line break between two pieces is dropped. A break at the end of the text begins another,
  // empty line, so 'a\nb\n' has three lines and gives a second piece. An empty text still gives
  // one piece.
  test.each([
    ['a\nb\nc', ['a\nb', 'c']],
    ['a\nb\n', ['a\nb', '']],
    ['a\nb', ['a\nb']],
    ['', ['']],
  ])('the text %j is split into %j, with at most two lines in each piece', (text, pieces) => {
    expect(splitMarkdown(text, 2)).toEqual(pieces);
  });

  test('a link opens once, outside the app, and HTML stays text', async () => {
    await render(<MarkdownText text="See [our rules](https://example.com/rules), <b>all</b>" />);
    expect(screen.getByText('<b>')).toBeTruthy();
    await press('our rules');
    // `toMatchObject` also compares the length of an array, so a second opening of the link would
    // fail here.
    expect(phone.calls('SystemLauncher')).toMatchObject([
      { call: 'openUrl', args: ['https://example.com/rules'] },
    ]);
  });

  test('texts keep their size on a phone that is set to large text', async () => {
    // The text has a heading, emphasis, a link, both kinds of list, a table, HTML and a code
    // block, because each may be drawn by a text of its own. The numbered list begins at 8, so its
    // numbers must come from the source.
    const text = [
      '# Terms',
      'Read _all_ of [them](https://example.com)',
      '- One',
      '',
      '8. Eight',
      '9. Nine',
      '',
      '| **Day** |',
      '| --- |',
      '| Monday |',
      '',
      '<b>all</b>',
      '',
      '```',
      'code',
      '```',
    ].join('\n');
    await render(<MarkdownText text={text} />);
    for (const part of ['Terms', '•', 'One', '8.', '9.', 'Day', 'Monday', 'code']) {
      expect(screen.getByText(part)).toBeTruthy();
    }
    // A text inside another text inherits the setting.
    const outer = drawnViews('Text').filter(
      ({ allowFontScaling }) => allowFontScaling !== undefined,
    );
    // Without this minimum, the next check would also pass if no texts had been found.
    expect(outer.length).toBeGreaterThan(8);
    expect(outer.filter(({ allowFontScaling }) => allowFontScaling)).toEqual([]);
  });
});
