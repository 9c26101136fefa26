/*
 * Tests the receipt from the outside: a page is written to the cache, the real root page draws it
 * inside a navigator, and the tests check what a user could see or press. Time is faked, so delays
 * and fades advance only when a test says so. The usual order is to store a receipt, open it, let
 * time pass or touch something, and then compare what is shown. The store, the simulated phone and
 * the navigation reference are shared by all tests.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen, userEvent } from '@testing-library/react-native';
import { Text, type GestureResponderEvent, type GestureResponderHandlers } from 'react-native';
import { Provider } from 'react-redux';
import '@/app/features';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import type { Action, ShareType } from '@/network/wire/action';
import type { RichCard } from '@/network/wire/card';
import type { PageData } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { ReceiptBarData } from '@/network/wire/receipt';
import { EventManager } from '@/platform/analytics/EventManager';
import { FirebaseRemoteConfigProvider } from '@/platform/remoteConfig/FirebaseRemoteConfigProvider';
import { writePage } from '@/serverPages/pages/cache/pageCache';
import { RootPage } from '@/serverPages/pages/root/RootPage';
import { drawnViews } from '@/testing/drawnViews';

// Makes fades run on the fake clock.
jest.mock('@/designsystem/animation/nativeDriver', () => ({ nativeDriver: false }));
const mockCapture = jest.fn();
// Jest moves this call above the constants, so the factory must not read mockCapture at once. The
// inner arrow function reads it only when a picture is taken. The name has to begin with "mock",
// or Jest rejects the reference.
jest.mock('react-native-view-shot', () => ({ captureRef: () => mockCapture() }));

const PATH = '/txn/details_v3';
/**
 * The tracking name comes back in the analytics event that the sharing test looks for.
 */
const share = (shareType: ShareType): Action => ({
  type: 'CLIENT_SHARE',
  tracking: { ck: 'ShareReceipt' },
  params: { dataAction: { shareContext: { shareType, text: { text: 'Paid' } } } },
});

const payment = (payee: string): RichCard => ({
  cardType: 'PAYMENT_DETAILS',
  title: { value: { text: payee } },
  description: { value: { text: '' } },
});
/**
 * One card of each sort that the tests tell apart: the payment, details for the shared copy only,
 * a plain card, one of an unknown type, and two share buttons of which only the first asks for a
 * picture.
 */
const cardsFor = (payee: string): RichCard[] => [
  payment(payee),
  { type: 'PrimitiveCard', cardType: 'TRANSACTION_DETAILS', title: { value: { text: 'KV201' } } },
  { type: 'PrimitiveCard', title: { value: { text: 'Lunch' } } },
  { type: 'Unknown' },
  {
    cardType: 'MORE_DETAILS',
    actionButtons: [
      { value: { title: 'Share' }, action: share('SCREENSHOT') },
      { value: { title: 'Invite' }, action: share('NATIVE') },
    ],
  },
];

interface Receipt {
  payee?: string;
  nudgeId?: string;
  /**
   * Spread last over the default bar. An explicit undefined counts too: { collapsedWidget:
   * undefined } gives a receipt without a strip.
   */
  bar?: ReceiptBarData;
}

const strip = (payee: string): ReceiptBarData['collapsedWidget'] => ({
  data: { renderableComponents: [{ value: payment(payee) }] },
});

/** Stores a receipt on the phone, as a payment does. */
function keep({ payee = 'Meera', nudgeId, bar }: Receipt = {}) {
  const value = { icon: { source: 'SUCCESS', height: 200 } };
  // Every receipt is stored with the same pageHash, so tests that replace one receipt with another
  // get no help from a changed hash.
  const pageData: PageData = {
    pageTTL: 600_000,
    hardTTL: 600_000,
    pageHash: 'same',
    navigationBar: {
      type: 'COLLAPSIBLE_NAVIGATION_BAR',
      data: {
        collapsedWidget: strip(payee),
        expandedWidget: {
          data: { renderableComponents: cardsFor(payee).map((card) => ({ value: card })) },
        },
        ...bar,
      },
    },
    pageNudges: nudgeId
      ? { OVERLAY: { nudgeId, widget: { data: { card: { value } } } } }
      : undefined,
  };
  // The id has to match the one in routeTo, or the page that opens won't find what was stored. The
  // promise must be awaited before the page is opened.
  return writePage(PATH, { pageData, slots: [] }, `id=${payee}`, undefined, true);
}

const routeTo = (payee: string): PageRouteParams => ({
  url: `${PATH}?id=${payee}`,
  screenType: 'TxnDetailV3',
});

const Stack = createStackNavigator<{
  bottomTab: undefined;
  Receipt: PageRouteParams;
  Other: undefined;
}>();

/**
 * Stores the receipt before anything is drawn, then starts the navigator with the receipt already
 * on top. An empty list for below makes the receipt the only page, as when a notification opens
 * it.
 */
async function open(receipt?: Receipt, below = [{ name: 'bottomTab' }]) {
  await keep(receipt);
  const params = routeTo(receipt?.payee ?? 'Meera');
  await render(
    <Provider store={store}>
      <FirebaseRemoteConfigProvider>
        <ContentComponentProvider>
          <NavigationContainer
            ref={navigationRef as never}
            initialState={{ routes: [...below, { name: 'Receipt', params }] }}
          >
            <Stack.Navigator screenOptions={{ animation: 'none', headerShown: false }}>
              <Stack.Screen name="bottomTab">{() => <Text>Home</Text>}</Stack.Screen>
              <Stack.Screen name="Receipt" component={RootPage} />
              <Stack.Screen name="Other">{() => <Text>Other</Text>}</Stack.Screen>
            </Stack.Navigator>
          </NavigationContainer>
        </ContentComponentProvider>
      </FirebaseRemoteConfigProvider>
    </Provider>,
  );
  // The code of the page is loaded when it is first used.
  while (!shown()) {
    // Small steps, so that the test goes on soon after the page first appears. The delays that the
    // tests measure begin at about that moment.
    await pass(10);
  }
}

// The phone is reset while the real clock still runs. The mock is reset as well, because a test
// may have left it returning a promise of its own.
beforeEach(async () => {
  await phone.reset();
  mockCapture.mockReset().mockResolvedValue('/9j/');
  jest.useFakeTimers();
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/** Advances the clock in steps, because a fade starts only after React has drawn the change. */
async function pass(time: number) {
  // Takes steps of at most 50 ms: pass(120) advances by 50, 50 and 20. Each step has its own act,
  // so React can draw and start an effect before the next one.
  for (let left = time; left > 0; left -= 50) {
    await act(() => jest.advanceTimersByTimeAsync(Math.min(left, 50)));
  }
}
/**
 * A press waits between touching and letting go. With fake timers that wait ends only if the press
 * itself can advance the clock.
 */
const press = (view: Parameters<typeof fireEvent.press>[0]) =>
  userEvent.setup({ advanceTimers: jest.advanceTimersByTime }).press(view);

/** The parts that the user can see and use: the animation, the receipt and the strip. */
function shown(): string {
  // The queries skip hidden elements, so a strip that is mounted only to be measured doesn't
  // count. The Share button stands for the receipt, and a button marked as not expanded for the
  // strip. If none of the three parts is there the result is empty, and open keeps waiting.
  const isOpen = screen.queryByRole('button', { name: 'Share' });
  const isStrip = screen.queryByRole('button', { expanded: false });
  const isPlaying = drawnViews('LottieView').length > 0;
  return [isPlaying && 'animation', isOpen && 'receipt', isStrip && 'strip']
    .filter(Boolean)
    .join(', ');
}

type Part = 'receipt' | 'strip';

/** Moves a finger over a part of the page, and further if the page reacts to the drag. */
async function drag(part: Part, distance: number) {
  // PanResponder works out the travel from the touch history, here from 0 to distance. It skips a
  // move whose time it has already counted, so each phase of the drag needs a later time than the
  // one before.
  const event = (time: number) => {
    const track = {
      touchActive: true,
      previousPageX: 0,
      previousPageY: 0,
      currentPageX: 0,
      currentPageY: distance,
      currentTimeStamp: time,
    };
    const touchHistory = {
      touchBank: [track],
      numberActiveTouches: 1,
      indexOfSingleActiveTouch: 0,
      mostRecentTimeStamp: time,
    };
    return { nativeEvent: { touches: [{}] }, touchHistory } as unknown as GestureResponderEvent;
  };
  // Views come in drawing order: the strip first, then the receipt, then the slots. The indexes
  // hold only for a receipt that has a strip.
  const areas = drawnViews('View').filter((view) => view.onMoveShouldSetResponder);
  const area = areas[part === 'strip' ? 0 : 1] as unknown as Required<GestureResponderHandlers>;
  await act(() => {
    area.onStartShouldSetResponderCapture(event(1));
    area.onMoveShouldSetResponderCapture(event(2));
    // Follows the order in which React Native asks: the area gets the touch, and then the move,
    // only if it accepts the drag. A drag that is too short therefore changes nothing.
    if (area.onMoveShouldSetResponder(event(2))) {
      area.onResponderGrant(event(2));
      area.onResponderMove(event(3));
    }
  });
}

const tapStrip = () => press(screen.getByRole('button', { expanded: false }));

test('a receipt shrinks after 7 s, and a tap on the strip opens it again', async () => {
  await open();
  const scrolls = () => drawnViews('RCTScrollView').map(({ scrollEnabled }) => scrollEnabled);
  // The fade starts at 7 s and is still running at 7.3 s. Until it ends the receipt counts as open
  // and the list stays locked.
  await pass(7300);
  expect([shown(), scrolls()]).toEqual(['receipt', [false]]);
  await pass(300);
  expect([shown(), scrolls()]).toEqual(['strip', [true]]);
  await tapStrip();
  expect([shown(), scrolls()]).toEqual(['receipt', [false]]);
  // Longer than the first delay, which shows that opening the receipt by hand doesn't start the
  // timer again.
  await pass(10_000);
  expect(shown()).toBe('receipt');
});

test('a drag of more than 5 points shrinks or opens a receipt', async () => {
  await open();
  const dragAndWait = async (part: Part, distance: number) => {
    await drag(part, distance);
    await pass(500);
    return shown();
  };
  // Checks both sides of the limit: 5 is too short and 6 is enough. The drag of 50 down the open
  // receipt does nothing, because there only drags up are followed.
  expect(await dragAndWait('receipt', -5)).toBe('receipt');
  expect(await dragAndWait('receipt', 50)).toBe('receipt');
  expect(await dragAndWait('receipt', -6)).toBe('strip');
  expect(await dragAndWait('strip', 5)).toBe('strip');
  expect(await dragAndWait('strip', 6)).toBe('receipt');
});

test('a screen reader can shrink a receipt without a drag', async () => {
  await open();
  const button = screen.getByRole('button', { name: 'Show the details' });
  // Sends the event that a screen reader sends when the user activates the button.
  await fireEvent(button, 'accessibilityAction', { nativeEvent: { actionName: 'activate' } });
  await pass(500);
  expect(shown()).toBe('strip');
});

test('a receipt that is dragged up while it opens shrinks again', async () => {
  await open();
  await drag('receipt', -50);
  await pass(500);
  await tapStrip();
  await pass(100);
  // Lands while the receipt is still opening. The opening fade has to stop without reporting its
  // end, and a new one has to run back to the strip.
  await drag('receipt', -50);
  // Without the second drag, the receipt would have finished opening by now.
  await pass(200);
  expect(shown()).toBe('receipt');
  await pass(200);
  expect(shown()).toBe('strip');
});

test('a receipt without a strip stays open', async () => {
  await open({ bar: { collapsedWidget: undefined } });
  // With no strip to shrink to, neither the receipt nor the slots follow a drag at all.
  expect(drawnViews('View').filter((view) => view.onMoveShouldSetResponder)).toEqual([]);
  await pass(10_000);
  expect(shown()).toBe('receipt');
});

test('a receipt is shared as a picture, and shrinks only afterwards', async () => {
  const report = jest.spyOn(EventManager, 'triggerGenericClientEvent');
  // Stays pending until the test resolves it, which keeps the sharing in progress for as long as
  // needed.
  const picture = Promise.withResolvers<string>();
  mockCapture.mockReturnValue(picture.promise);
  await open();
  // Sharing begins 1 s before the receipt would shrink. The next 6 s go well past that moment, yet
  // the receipt must still be open.
  await pass(6000);
  await press(screen.getByRole('button', { name: 'Share' }));
  expect(report.mock.calls.map(([{ eventName }]) => eventName)).toContain('ShareReceipt_wd_it');
  // The copy waits for its pictures, which never load in tests.
  await pass(6000);
  expect([shown(), phone.calls('ShareSheet')]).toEqual(['receipt', []]);
  picture.resolve('/9j/');
  await pass(1000);
  expect(phone.calls('ShareSheet').map(({ args }) => args[0])).toMatchObject([{ message: 'Paid' }]);
  expect(shown()).toBe('strip');
});

test('sharing takes a picture only if the action asks for one', async () => {
  await open();
  await press(screen.getByRole('button', { name: 'Invite' }));
  // Past the 7 s and the fade, so the strip also shows that a share without a picture doesn't hold
  // the receipt open for good.
  await pass(7500);
  expect([shown(), mockCapture.mock.calls]).toEqual(['strip', []]);
});

test('only the receipt has buttons, and only its shared copy has the payment’s details', async () => {
  await open();
  const texts = ['Meera', 'KV201', 'Lunch', 'Share'];
  // Each pair counts the visible texts first and then the hidden ones as well. For the details,
  // [0, 1] means that only the copy has them; for the button, [1, 1] means that the copy has none.
  const both = texts.map((text) => [
    screen.queryAllByText(text).length,
    screen.queryAllByText(text, { includeHiddenElements: true }).length,
  ]);
  // The hidden strip also shows the payee.
  expect(both).toEqual([
    [1, 3],
    [0, 1],
    [1, 2],
    [1, 1],
  ]);
  // Receipt and copy have a dotted line below the payment, the plain card and the unknown card.
  expect(drawnViews('RNSVGPath').filter(({ strokeDasharray }) => strokeDasharray)).toHaveLength(6);
});

test('a damaged card doesn’t hide the others', async () => {
  // React reports an error to the console even if a boundary catches it; the mock keeps that out
  // of the test output.
  jest.spyOn(console, 'error').mockImplementation();
  // A styles value that claims a length but has no entries makes drawing this card fail. It takes
  // the place of the first card, and the rest stay intact.
  const unreadable = { ...payment('Meera'), superTitle: { text: 'Paid', styles: { length: 1 } } };
  const cards = [unreadable as unknown as RichCard, ...cardsFor('Meera').slice(1)];
  const data = { renderableComponents: cards.map((value) => ({ value })) };
  await open({ bar: { expandedWidget: { data } } });
  expect([screen.queryByText('Meera'), screen.queryByText('Lunch')]).toEqual([
    null,
    expect.anything(),
  ]);
});

test('the animation plays before the receipt, and only once for each nudge', async () => {
  await open({ nudgeId: 'A' });
  // May refer to drawnLottie before its declaration, since the function runs only later.
  const end = () => fireEvent(drawnLottie(), 'animationFinish');
  const drawnLottie = () => screen.container.queryAll(({ type }) => type === 'LottieView')[0]!;
  expect(shown()).toBe('animation');
  await end();
  await pass(200);
  expect(shown()).toBe('receipt');

  for (const [nudgeId, seen] of [
    ['A', 'receipt'],
    ['B', 'animation'],
  ] as const) {
    // Leaves the receipt, stores it again and comes back, all on the same mounted screen. Nudge A
    // has already played and is skipped; B is new and plays.
    await act(() => navigationRef.navigate('Other' as never));
    await keep({ nudgeId });
    await act(() => navigationRef.goBack());
    await pass(100);
    expect(shown()).toBe(seen);
  }
});

test('an animation that never ends is closed after 5 s, and a newer one gets its own 5 s', async () => {
  await open({ nudgeId: 'A' });
  // A uses up 3 s before B replaces it. If both shared one limit of 5 s, B would close after 2 s;
  // it is still playing after 4.9 s and gone after 5.1 s.
  await pass(3000);
  await act(() => navigationRef.navigate('Other' as never));
  await keep({ nudgeId: 'B' });
  await act(() => navigationRef.goBack());
  await pass(4900);
  expect(shown()).toBe('animation');
  await pass(200);
  expect(shown()).toBe('receipt');
});

test('the next receipt on the same screen opens again and shows nothing of the first one', async () => {
  await open({ nudgeId: 'A' });
  // Long enough for 5 s of animation, 7 s of open receipt and the fade to the strip.
  await pass(13_000);
  expect(shown()).toBe('strip');
  await keep({ payee: 'Ravi', nudgeId: 'B' });
  // Changes only the route's params, so the screen stays the same and everything left over from
  // the first receipt has to be replaced. The new page is stored beforehand, so it can be shown at
  // once.
  await act(() => navigationRef.setParams(routeTo('Ravi') as never));
  expect(shown()).toBe('animation');
  await pass(5200);
  expect(shown()).toBe('receipt');
  const named = (text: string) => screen.queryAllByText(text, { includeHiddenElements: true });
  // The new payee appears three times: in the receipt, in the hidden strip and in the copy for
  // sharing.
  expect([named('Meera').length, named('Ravi').length]).toEqual([0, 3]);
});

describe('going back', () => {
  // Fails if two back arrows can be found, so it also checks that the receipt and the strip never
  // offer theirs at the same time.
  const back = () => press(screen.getByRole('button', { name: 'Back' }));
  const onScreen = () => navigationRef.getCurrentRoute()?.name;

  test.each(['receipt', 'strip'])('works from the %s', async (part) => {
    await open();
    // 8 s covers the delay and the fade; with 0 the clock doesn't move and the receipt is still
    // open.
    await pass(part === 'strip' ? 8000 : 0);
    expect(shown()).toBe(part);
    await back();
    expect(onScreen()).toBe('bottomTab');
  });

  test('leads home if no page lies below the receipt', async () => {
    // With nothing below, going back isn't possible, and the url of a transaction leads home
    // instead.
    await open({}, []);
    await back();
    expect(onScreen()).toBe('bottomTab');
  });

  test('runs the action of the page if it has one', async () => {
    const copy = { type: 'CLIENT_COPY_TO_CLIPBOARD', params: { clipboardText: 'KV201' } };
    // A page does lie below here, so staying on the receipt shows that the action replaces going
    // back and doesn't merely come before it.
    await open({ bar: { closeButton: { action: copy } } });
    await back();
    await pass(100);
    expect(phone.calls('ClipboardModule')).toHaveLength(1);
    expect(onScreen()).toBe('Receipt');
  });
});
