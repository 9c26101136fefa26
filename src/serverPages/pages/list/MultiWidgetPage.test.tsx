/*
 * Tests whole pages inside a real store, bottom bar provider and stack navigator, because the page
 * reads its params and focus from navigation and its scroll requests from the store. `show` mounts
 * this tree and returns a function that swaps in another answer while the screen stays mounted,
 * which lets the tests check what state survives. The small widgets registered here stand for real
 * ones: one throws on demand, one holds typed text. The store and the simulated phone are shared
 * by all tests, so requests and events can outlive the test that caused them.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { createContext, createRef, use, useState } from 'react';
import { Text, TextInput, type FlatList } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import type { PageResponse, Slot } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { WidgetProps } from '@/network/wire/widget';
import { offsetVirtualizedList, selectOffsetVirtualizedList } from '@/platform/ui/UiContextSlice';
import { drawnViews } from '@/testing/drawnViews';
import { registerWidgetView } from '../widgetViews';
import { WrappedMultiWidgetPage, type MultiWidgetPageProps } from './MultiWidgetPage';

function TestWidget({ widgetData: { text } }: WidgetProps<{ text: string }>) {
  if (text === 'broken') {
    throw new Error('This widget cannot be drawn');
  }
  return <Text>{text}</Text>;
}
registerWidgetView('TEST', TestWidget);
registerWidgetView('TEST', () => <Text>a variant</Text>, 'VARIANT');
// This type has a view, so its absence from the first test's result can't come from a missing
// registration.
registerWidgetView('QRCODE_SCANNER_WIDGET_V2', () => <Text>scanner</Text>);

/**
 * The data id follows the text unless it is given, so a new text normally counts as new data.
 * `more` is spread last and can replace any field, even `widget`.
 */
const slot = (text: string, dataId = text, more: Partial<Slot> = {}): Slot => ({
  slotType: 'WIDGET',
  elementId: text,
  dataId,
  widget: { type: 'TEST', data: { text } },
  ...more,
});

/**
 * The text lives only in this component's state. It is lost as soon as React mounts a new
 * instance, which makes it a probe for whether the old one was kept.
 */
function TestInput({ widgetData: { label } }: WidgetProps<{ label: string }>) {
  const [text, setText] = useState('');
  return <TextInput aria-label={label} value={text} onChangeText={setText} />;
}
registerWidgetView('TEST_INPUT', TestInput);

/**
 * Waits until the navigator has finished, or for the given time, such as the length of an
 * animation.
 */
const settle = (time = 50) => act(() => new Promise((resolve) => setTimeout(resolve, time)));

const Stack = createStackNavigator();
/**
 * The navigator gets a fixed component for each screen, so the page reaches it through this
 * context. A new value redraws the open screen without navigating or remounting it.
 */
const ShownPage = createContext<MultiWidgetPageProps>({});

function PageScreen() {
  return <WrappedMultiWidgetPage {...use(ShownPage)} />;
}

function EmptyScreen() {
  return <WrappedMultiWidgetPage pageData={{ slots: [] }} />;
}

/** Shows a page. The returned function replaces it with another answer. */
async function show(
  firstPage: PageResponse,
  props?: MultiWidgetPageProps,
  params?: Partial<PageRouteParams>,
) {
  const app = (pageData: PageResponse) => (
    <Provider store={store}>
      <ContentComponentProvider>
        <ShownPage value={{ ...props, pageData }}>
          <NavigationContainer ref={navigationRef}>
            <Stack.Navigator screenOptions={{ headerShown: false, animation: 'none' }}>
              <Stack.Screen name="page" component={PageScreen} initialParams={params} />
              <Stack.Screen name="empty" component={EmptyScreen} />
            </Stack.Navigator>
          </NavigationContainer>
        </ShownPage>
      </ContentComponentProvider>
    </Provider>
  );
  const { rerender } = await render(app(firstPage));
  await settle();
  return (page: PageResponse) => rerender(app(page));
}

/**
 * The children of the drawn texts in order, so one comparison covers both what is shown and where.
 */
const texts = () => drawnViews('Text').map(({ children }) => children);

test('a slot that can’t be drawn is left out, and all others are shown', async () => {
  const variant = { type: 'TEST', viewType: 'VARIANT', data: {} };
  await show({
    pageData: { pageTitleWidget: { type: 'TEST', data: { text: 'title' } } },
    slots: [
      slot('first'),
      slot('variant', 'v', { widget: variant }),
      slot('no data', 'n', { widget: { type: 'TEST' } }),
      slot('unknown', 'u', { widget: { type: 'test', data: {} } }),
      slot('animated', 'a', { widget: { type: 'QRCODE_SCANNER_WIDGET_V2', data: {} } }),
      slot('no widget', 'w', { widget: undefined }),
      slot('group', 'g', { slotType: 'LOGICAL' }),
      slot('last'),
    ],
  });
  expect(texts()).toEqual(['title', 'first', 'a variant', 'last']);
});

test('a widget is drawn again only if its data id has changed', async () => {
  // The element ids are the indexes 0 and 1 in both answers, so both slots stay the same elements.
  // Both texts change from "old" to "new", but only the second data id changes, from "one" to
  // "two". The first slot therefore still shows "old".
  const page = (text: string, lastId: string) => ({
    slots: ['same', lastId].map((id, index) => slot(text, id, { elementId: String(index) })),
  });
  const setPage = await show(page('old', 'one'));
  await setPage(page('new', 'two'));
  expect(texts()).toEqual(['old', 'new']);
});

test('the next answer replaces a page that could not be drawn', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const setPage = await show({ slots: [slot('broken')] });
  expect(await screen.findByText('Something went wrong')).toBeTruthy();
  // Each answer is a new object and so a new reset key for the error boundary. It tries to draw
  // the page again, fails a second time, and must still be able to recover with the third answer.
  await setPage({ slots: [slot('broken')] });
  expect(await screen.findByText('Something went wrong')).toBeTruthy();
  await setPage({ slots: [slot('sound')] });
  expect(screen.getByText('sound')).toBeTruthy();
  expect(screen.queryByText('Something went wrong')).toBeNull();
});

test('a page that can’t be drawn is reported once, and its header has a back button', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // The check below counts all matching events that the phone holds, and the test before this one
  // also showed failed pages.
  await phone.reset();
  await show({ slots: [slot('broken')] }, undefined, { url: '/broken' });
  expect(await screen.findByText('Something went wrong')).toBeTruthy();
  const reports = phone.events.filter(
    ({ service, type }) => service === 'NewRelicAgent' && type === 'ERROR_EVENT',
  );
  expect(reports.map(({ name, attributes }) => [name, attributes?.errorURL])).toEqual([
    ['Error_pg_ld', '/broken'],
  ]);
  // The navigator hides headers by default. The error screen turns its own on because the params
  // name neither a bottom sheet nor a tab.
  expect(navigationRef.getCurrentOptions()).toMatchObject({ headerShown: true });
});

test('pressing a collapsible header shows or hides its widget', async () => {
  const widget = {
    ...slot('body').widget,
    header: { value: { titleValue: { text: 'Title' }, collapsible: true, collapsed: true } },
  };
  const setPage = await show({ slots: [slot('body', 'one', { widget })] });
  const isShown = () => screen.queryByText('body') !== null;
  const pressHeader = () => fireEvent.press(screen.getByText('Title'));
  expect(isShown()).toBe(false);
  // The widget takes 200 ms to open, and presses are ignored meanwhile. The clock stands still,
  // because a busy machine could take longer than that until the next press.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  // This press opens the widget. The next one comes at the same clock time, within the 200 ms, and
  // so changes nothing.
  await pressHeader();
  expect(isShown()).toBe(true);
  await pressHeader();
  expect(isShown()).toBe(true);
  // The new data id makes the widget draw again, and its data still says `collapsed: true`. What
  // the user has opened stays open all the same.
  await setPage({ slots: [slot('body', 'two', { widget })] });
  expect(isShown()).toBe(true);
  // The real clock has to be back before the wait, or the 250 ms would not count as passed and the
  // last press would be ignored too.
  clock.mockRestore();
  await settle(250);
  await pressHeader();
  expect(isShown()).toBe(false);
});

test('only the outermost page of the focused screen draws the bottom bar', async () => {
  const bar = slot('Pay', 'pay', { layoutParams: { inBottomBar: true } });
  const tabs = [{ tabValue: { tabTitle: 'Tab' }, slots: [slot('in tab'), bar] }];
  await show({ slots: [{ slotType: 'TABS_SLOT', elementId: 'tabs', tabs }] });
  // Hidden elements are included so that a second copy in a covered screen would be counted as
  // well.
  const bars = () => screen.queryAllByText('Pay', { includeHiddenElements: true });
  expect(await screen.findByText('in tab')).toBeTruthy();
  expect(bars()).toHaveLength(1);

  // The stack keeps the first screen mounted below the new one, so the bar has to go because of
  // the lost focus and not because its page is gone.
  await act(() => navigationRef.navigate('empty' as never));
  await settle();
  expect(bars()).toHaveLength(0);
  await act(() => navigationRef.goBack());
  await settle();
  expect(bars()).toHaveLength(1);
});

test('the bottom bar keeps what was typed when a fresh page comes', async () => {
  // The label is also the data id. "Your note" thus brings new data for the same element, and the
  // input keeps "Rent". The last answer changes the element id to "other", so a fresh and empty
  // input appears.
  const bar = (label: string, elementId = 'bar'): PageResponse => ({
    slots: [
      slot(label, label, {
        elementId,
        widget: { type: 'TEST_INPUT', data: { label } },
        layoutParams: { inBottomBar: true },
      }),
    ],
  });
  const setPage = await show(bar('Note'));
  await fireEvent.changeText(screen.getByLabelText('Note'), 'Rent');
  await setPage(bar('Your note'));
  expect(screen.getByLabelText('Your note')).toHaveDisplayValue('Rent');
  await setPage(bar('Name', 'other'));
  expect(screen.getByLabelText('Name')).toHaveDisplayValue('');
});

test('tabs with equal data ids show different widgets, and presses on autopay tabs are reported', async () => {
  // All three slots share the data id "d". A view that compared data ids across tabs would keep
  // showing the widget of the tab before.
  const tab = (tabTitle: string) => ({
    tabValue: { tabTitle },
    slots: [slot(`${tabTitle} ones`, 'd')],
  });
  const tabs = ['Pending', 'Active', 'Other'].map(tab);
  // `selected` counts from 0, so 2 opens the tab "Other".
  await show({ slots: [{ slotType: 'TABS_SLOT', selected: 2, viewType: 'SCROLL', tabs }] });
  expect(await screen.findByText('Other ones')).toBeTruthy();
  await userEvent.press(screen.getByText('Active'));
  expect(screen.getByText('Active ones')).toBeTruthy();
  expect(screen.queryByText('Other ones')).toBeNull();
  // The tab is already open, but this press is reported too, which gives the second "Active"
  // below.
  await userEvent.press(screen.getByText('Active'));
  const reported = phone.events.filter(({ name }) => name === 'AutopayStatusTabClicked_wd_it');
  expect(reported.map(({ attributes }) => attributes?.cv)).toEqual(['Active', 'Active']);
});

test('a page carries out each scroll request once, and ignores those from before it opened', async () => {
  const listRef = createRef<FlatList<Slot>>();
  const ask = (offset: number) =>
    store.dispatch(offsetVirtualizedList({ offset, animated: false }));
  // This request is in the store before the page mounts. The page remembers it as the earlier one
  // and never acts on it.
  ask(10);
  const setPage = await show({ slots: [slot('a')] }, { listRef });
  const list = listRef.current as FlatList<Slot>;
  const scroll = jest.spyOn(list, 'scrollToOffset');
  await setPage({ slots: [slot('b')] });
  expect(scroll).not.toHaveBeenCalled();
  // The request is a new object, so the page scrolls once and then clears it from the store. The
  // answer that follows finds nothing left to carry out. The page animates the scrolling even
  // though the request says `animated: false`.
  await act(() => ask(140));
  await setPage({ slots: [slot('c')] });
  expect(scroll.mock.calls).toEqual([[{ offset: 140, animated: true }]]);
  expect(selectOffsetVirtualizedList(store.getState())).toBeUndefined();
});
