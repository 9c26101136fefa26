/*
 * Draws the widget inside a real store and navigator and checks what it shows at each transaction
 * step. The page has four slots with plain texts, so the texts on the screen tell which slots are
 * drawn. Time is simulated and moves only through `pass`, while sounds, review requests and events
 * are read from the simulated phone.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { ContentComponentProvider } from '@/designsystem/layout/contentSlot';
import { phone } from '@/native/simulated/phone';
import type { PageNudges, PageResponse } from '@/network/wire/page';
import type { WidgetProps } from '@/network/wire/widget';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { AnimatedTransactionWidget, type TransactionStep } from './AnimatedTransactionWidget';

const Stack = createStackNavigator();

/**
 * Shared by all tests here. Just one of them presses the arrow, which is why it can expect exactly
 * one call.
 */
const onBack = jest.fn();

/**
 * Returns the element without drawing it, so that a test can pass it to `rerender` with another
 * step and keep the same tree.
 */
function paymentPage(transactionStep: TransactionStep, pageResponse: PageResponse) {
  const widget = (
    <AnimatedTransactionWidget
      {...{ transactionStep, pageResponse, onBack }}
      transactionMode="REWARDS"
    />
  );
  return (
    <Provider store={store}>
      <ContentComponentProvider>
        <NavigationContainer>
          <Stack.Navigator screenOptions={{ animation: 'none', headerShown: false }}>
            <Stack.Screen name="UPIRoute" initialParams={{ url: '/txn/paymode/status' }}>
              {() => widget}
            </Stack.Screen>
          </Stack.Navigator>
        </NavigationContainer>
      </ContentComponentProvider>
    </Provider>
  );
}
const draw = (...result: Parameters<typeof paymentPage>) => render(paymentPage(...result));

registerWidgetView('TEST', ({ widgetData }: WidgetProps<{ text: string }>) => (
  <Text>{widgetData.text}</Text>
));
const slotOf = (text: string) => ({
  slotType: 'WIDGET' as const,
  elementId: text,
  widget: { type: 'TEST', data: { text } },
});

const pageWith = (pageNudges?: PageNudges): PageResponse => ({
  pageData: { pageTitle: 'Your reward', pageNudges },
  slots: ['First', 'Second', 'Third', 'Fourth'].map(slotOf),
});

/**
 * Without a value the nudge is present but its card is empty, which the last test counts as having
 * no overlay.
 */
const overlay = (value?: object): PageNudges['OVERLAY'] => ({
  widget: { data: { card: { value } } },
});

/**
 * The result follows the order of this list, not the order on the screen.
 */
const shown = () =>
  ['First', 'Second', 'Third', 'Fourth', 'Your reward'].filter((text) => screen.queryByText(text));
const calls = () => ({
  sounds: phone.calls('SoundPlayer', 'play').length,
  reviews: phone.calls('InAppReviewModule', 'triggerInAppReview').length,
});

beforeEach(async () => {
  await phone.reset();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());
/**
 * Runs inside `act`, so that React has applied the updates caused by the timers before anything is
 * checked.
 */
const pass = (time: number) => act(async () => jest.advanceTimersByTimeAsync(time));

test('a page that waits for the bank shows all its slots and plays its sound', async () => {
  await draw('POLLING', pageWith({ AUDIO: { resource: 'NPCI_TRANSACTION_AUDIO_SUCCESS' } }));
  await pass(1000);
  expect(shown()).toEqual(['First', 'Second', 'Third', 'Fourth']);
  expect(calls()).toEqual({ sounds: 1, reviews: 0 });
});

test('a reward shows its content and asks for a review once its animation has ended', async () => {
  const card = { icon: { source: 'SUCCESS', height: 200 }, title: { value: { text: 'Won' } } };
  await draw('ANIMATED_OVERLAY', pageWith({ OVERLAY: overlay(card), INAPPREVIEW: {} }));
  await pass(1000);
  expect(shown()).toEqual(['Your reward']);
  expect(calls().reviews).toBe(0);

  const [player] = screen.container.queryAll(({ type }) => type === 'LottieView');
  // The animation doesn't end by itself here, however much time passes. `false` means that it
  // wasn't cancelled.
  await fireEvent(player!, 'animationFinish', false);
  await pass(1000);
  expect(shown()).toEqual(['Second', 'Third', 'Your reward']);
  expect(screen.getByText('Won')).toBeTruthy();
  // The content is checked 1000 ms after the end of the animation, the request for a review only
  // after 1200 ms.
  await pass(200);
  expect(calls().reviews).toBe(1);
});

test('the arrow in the header of a result acts as the back key, and disappears with the result', async () => {
  await draw('ANIMATED_OVERLAY', pageWith());
  await fireEvent.press(screen.getByRole('button', { name: 'Back' }));
  expect(onBack).toHaveBeenCalledTimes(1);
  // Only the step changes. The title goes, and the first and fourth slots, which a result leaves
  // out, appear.
  await screen.rerender(paymentPage('POLLING', pageWith()));
  await pass(100);
  expect(shown()).toEqual(['First', 'Second', 'Third', 'Fourth']);
});

test.each<[PageNudges | undefined, unknown]>([
  [undefined, 'No Page Nudge'],
  [{ TOAST: {}, OVERLAY: overlay() }, ['TOAST', 'OVERLAY']],
])(
  'without an overlay, as with the nudges %j, the content appears at once',
  async (pageNudges, reported) => {
    await draw('ANIMATED_OVERLAY', pageWith(pageNudges));
    await pass(100);
    expect(shown()).toEqual(['Second', 'Third', 'Your reward']);
    // An array must match in length too, so exactly one event for each of the two names is
    // expected, and no others.
    expect(phone.events).toMatchObject(
      ['Vurorov', 'Relic'].map(() => ({
        name: 'MISSING_NUDGE',
        attributes: { pageNudges: reported, missingNudgeType: 'OVERLAY_NUDGE' },
      })),
    );
  },
);
