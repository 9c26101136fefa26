/*
 * Renders the split page inside a working stack navigator, on a simulated phone with fake timers,
 * and compares the texts that are drawn. The slots use a small test widget whose text is also its
 * data id, so one list of names serves as input and as expected result. The tests go through
 * `show`, which either renders the app or hands a new page to the one already mounted, as a
 * refresh would.
 */
import {
  createNavigationContainerRef,
  NavigationContainer,
  StackActions,
} from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import { phone } from '@/native/simulated/phone';
import type { PageResponse, Slot } from '@/network/wire/page';
import type { WidgetProps } from '@/network/wire/widget';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { drawnViews } from '@/testing/drawnViews';
import { SplitBottomSheetViewPage } from './SplitBottomSheetViewPage';

// `__esModule` makes a default import resolve to the `default` entry of this object. Without it,
// the whole object would be taken for the sheet component.
jest.mock('@gorhom/bottom-sheet', () => ({
  __esModule: true,
  ...jest.requireActual('@gorhom/bottom-sheet/mock'),
}));

registerWidgetView('TEST', ({ widgetData: { text } }: WidgetProps<{ text: string }>) => (
  <Text>{text}</Text>
));

const Stack = createStackNavigator();
const navigation = createNavigationContainerRef();
/**
 * The asynchronous advance inside `act` also settles promises that come due on the way, such as
 * the phone's answer about its buttons.
 */
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
const texts = () => drawnViews('Text').map(({ children }) => children);
const slotsOf = (...names: string[]): Slot[] =>
  names.map((text) => ({
    slotType: 'WIDGET',
    dataId: text,
    widget: { type: 'TEST', data: { text } },
  }));

/** Shows a page, or replaces the one before, and returns the texts on screen a moment later. */
async function show(page: PageResponse, draw: (app: ReactElement) => Promise<unknown> = render) {
  const app = (
    <Provider store={store}>
      <ContentComponentProvider>
        <NavigationContainer ref={navigation}>
          <Stack.Navigator screenOptions={{ headerShown: false }}>
            <Stack.Screen name="page">
              {() => <SplitBottomSheetViewPage page={page} />}
            </Stack.Screen>
            <Stack.Screen name="other">{() => null}</Stack.Screen>
          </Stack.Navigator>
        </NavigationContainer>
      </ContentComponentProvider>
    </Provider>
  );
  await draw(app);
  await pass(100);
  return texts();
}

beforeEach(async () => {
  // The reset is awaited while the timers are still real, so it can't wait for a clock that
  // nothing moves.
  await phone.reset();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

// Each row wraps its list once more, so that the list arrives as a single argument. The rows cover
// a filled sheet, a first slot alone and no slots. A slot drawn both above and in the sheet would
// add a text.
test.each([[['card', 'first', 'second']], [['card']], [[]]])(
  'a page with the slots %j shows each of them once',
  async (names) => {
    expect(await show({ slots: slotsOf(...names) })).toEqual(names);
  },
);

const slots = slotsOf('card');
const card = { value: { icon: { height: 200 }, title: { value: { text: 'News' } } } };
const withNews = (nudgeId: string): PageResponse => ({
  slots,
  pageData: { pageNudges: { OVERLAY: { nudgeId, widget: { data: { card } } } } },
});

test('news is shown before the page, but only once for each id', async () => {
  expect(await show(withNews('A'))).toEqual(['News']);
  // The stub never plays the animation, so the test reports its end. `false` means that it wasn't
  // cancelled. The page's stay of 2000 ms counts from there: after 1900 ms the news is still up,
  // after 2100 ms it is gone.
  const [player] = screen.container.queryAll(({ type }) => type === 'LottieView');
  await fireEvent(player!, 'animationFinish', false);
  await pass(1900);
  expect(texts()).toEqual(['News']);
  await pass(200);
  expect(texts()).toEqual(['card']);

  // A cached page has no nudges.
  expect(await show({ slots }, screen.rerender)).toEqual(['card']);
  expect(await show(withNews('A'), screen.rerender)).toEqual(['card']);
  expect(await show(withNews('B'), screen.rerender)).toEqual(['News']);
});

test('news that arrives while another page is in front waits until the user comes back', async () => {
  await show({ slots });
  await act(() => navigation.dispatch(StackActions.push('other')));
  await show(withNews('A'), screen.rerender);
  // Six seconds are longer than the stay, yet they don't use up the news, because the page is
  // covered by another one.
  await pass(6000);
  await act(() => navigation.dispatch(StackActions.pop()));
  await pass(1000);
  expect(texts()).toEqual(['News']);
});
