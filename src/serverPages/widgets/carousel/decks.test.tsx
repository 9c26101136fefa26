/*
 * Covers the decks whose cards are thrown off or stepped through: the stack, the parallax carousel
 * and the swiper. The stack is tested in three layers, from the rule for a release through the
 * bare model of `createStack` to the drawn component. Each test starts with fake timers and a
 * cleared action handler. Animations and delays therefore move only when `wait` moves the clock,
 * and the recorded actions belong to the current test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Dimensions } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import type { Action } from '@/network/wire/action';
import type { CarouselItem } from '@/network/wire/carousel';
import type { Tracking } from '@/network/wire/tracking';
import { EventManager } from '@/platform/analytics/EventManager';
import { drawnViews } from '@/testing/drawnViews';
import { createStack } from './createStack';
import { ParallaxCarousel } from './ParallaxCarousel';
import { StackCarousel } from './StackCarousel';
import { flightAfter } from './stackRules';
import { isSwipe, SwiperWidget } from './SwiperWidget';

const mockHandler = jest.fn(async (_action: Action) => undefined);
// The rest of the navigation module stays real. Only the focus is fixed, since no navigator
// surrounds the views that are drawn here.
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  useIsFocused: () => true,
}));
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({
    handler: mockHandler,
    actionState: { isLoading: false },
    isCalling: () => false,
  }),
}));

beforeEach(() => {
  jest.useFakeTimers();
  mockHandler.mockClear();
});

/**
 * The type of each action is the name of its picture, so the calls of the handler tell which card
 * was pressed.
 */
const pictures = (...names: string[]): CarouselItem[] =>
  names.map((name) => ({
    value: { primaryImage: { source: name, alternateText: name, width: 328, height: 164 } },
    action: { type: name },
  }));

/**
 * As a wrapper, the gesture root is also put around whatever `rerender` draws later, so the tests
 * pass only the carousel itself.
 */
const draw = (view: ReactElement) => render(view, { wrapper: GestureHandlerRootView });
const wait = (time: number) => act(async () => jest.advanceTimersByTime(time));

describe('a stack', () => {
  // The last two rows have the same speed but opposite distances. The side of the flight follows
  // the distance, so a card doesn't cross the middle when it is flicked back.
  test.each([
    ['a short slow drag does not throw the card off', 15, 50, undefined],
    ['a longer drag throws the card off', 25, 50, 1],
    ['a flick throws the card off', -12, -150, -1],
    ['a flick back throws the card to the side that it is on', 12, -150, 1],
  ])('%s (%d points, %d points a second)', (_, distance, speed, side) => {
    expect(flightAfter({ distance, speed })).toBe(side);
  });

  test('the deeper a card lies, the smaller, higher and fainter it is', async () => {
    await draw(<StackCarousel items={pictures('A', 'B', 'C', 'D', 'E')} />);
    // Each view with a transform becomes a flat list: its opacity first, then the values of its
    // transforms in their order. Views without a transform are not cards and drop out.
    const looks = drawnViews('View').flatMap(({ style: { opacity, transform } }) =>
      transform ? [[opacity, ...(transform as object[]).flatMap(Object.values)]] : [],
    );
    // Interpolated values carry small floating-point errors, so numbers are rounded to three
    // places, while the rotation stays a string.
    const rounded = looks.map((look) =>
      look.map((value) => (typeof value === 'number' ? Number(value.toFixed(3)) : value)),
    );
    // The deepest card is drawn first so that the top one covers it, hence the reversal. Five
    // items give six looks: the last card is fully transparent and can fade in when a throw moves
    // the deck up.
    expect(rounded.toReversed()).toEqual([
      [1, 0, 1, 0, '0deg'],
      [0.4, -10, 0.9, 0, '0deg'],
      [0.3, -20, 0.8, 0, '0deg'],
      [0.2, -30, 0.7, 0, '0deg'],
      [0.1, -40, 0.6, 0, '0deg'],
      [0, -50, 0.5, 0, '0deg'],
    ]);
  });

  // Plays the gesture's callbacks in their real order. The finger starts at 100, so an `absoluteX`
  // of 200 means a distance of 100 and 0 means -100. The speed is 0, which leaves the decision to
  // the distance.
  const dragTop = (stack: ReturnType<typeof createStack>, absoluteX: number) => {
    const { cards, top } = stack.read();
    const { drag } = cards.find(({ place }) => place === top)!;
    drag.onBegin({ absoluteX: 100 });
    drag.onActivate();
    drag.onDeactivate({ absoluteX, velocityX: 0 });
    return drag;
  };

  test('each throw moves the stack by one card, even while the previous card is flying off', async () => {
    const stack = createStack(2);
    const first = dragTop(stack, 200);
    dragTop(stack, 0);
    // Card 0 is no longer on top, so releasing it again must not throw a second card. The three
    // first cards and one new card for each of the two throws make five, as no flight has ended
    // yet.
    first.onDeactivate({ absoluteX: 300, velocityX: 0 });
    expect(stack.read()).toMatchObject({ top: 2, cards: { length: 5 } });
    await wait(1000);
    // After the flights of 300 milliseconds, cards 0 and 1 are removed and the others keep their
    // numbers.
    expect(stack.read().cards.map(({ place }) => place)).toEqual([2, 3, 4]);
  });

  // The first tap is still waiting when the drag starts, and the start cancels its timer. The
  // second comes before the end of the drag has taken effect, which needs 10 milliseconds, so it
  // is dropped at once. A drag of 5 points is too short for a throw, so the same card stays on
  // top.
  test('a tap right before or after a drag is ignored', async () => {
    const stack = createStack(2);
    const open = jest.fn();
    stack.tap(open);
    dragTop(stack, 105);
    stack.tap(open);
    await wait(100);
    expect(open).not.toHaveBeenCalled();
    stack.tap(open);
    await wait(100);
    expect(open).toHaveBeenCalledTimes(1);
  });

  test('has one button, for the top card, and shows new items when it gets them', async () => {
    const { rerender } = await draw(<StackCarousel items={[...pictures('A', 'B'), {}]} />);
    const throwTop = (name: string) =>
      fireEvent(screen.getByRole('button', { name }), 'accessibilityAction', {
        nativeEvent: { actionName: 'increment' },
      });
    // The empty item gets no card, so A follows B again. Three throws bring card 3 to the top, and
    // with two items it shows the one at index 3 % 2 = 1, which is New.
    await throwTop('A');
    await throwTop('B');
    await throwTop('A');
    await rerender(<StackCarousel items={pictures('A', 'New')} />);
    await fireEvent(screen.getByRole('button', { name: 'New' }), 'press');
    // A tap runs only after the 10 milliseconds in which a drag could still claim it.
    await wait(10);
    expect(mockHandler.mock.calls).toEqual([[{ type: 'New' }]]);
  });
});

describe('a parallax carousel', () => {
  const inFront = (name: string) => screen.getByRole('button', { name });

  // The 7000 milliseconds are enough for one step but not for two, so the picture in front after
  // each wait tells whether a step took place.
  test.each([
    ['goes on stepping', false, 'C'],
    ['stops stepping if the server wants that', true, 'B'],
  ])('after a touch it %s', async (_, stopAutoScrollOnInteraction, last) => {
    const items = pictures('A', 'B', 'C');
    await draw(<ParallaxCarousel {...{ items, stopAutoScrollOnInteraction }} autoPlay />);
    await wait(7000);
    inFront('B');
    // A touch anywhere in the carousel reaches this handler before the views inside it, so calling
    // it stands for a finger on the screen.
    const [area] = drawnViews('View').filter((view) => view.onStartShouldSetResponderCapture);
    await act(async () => (area!.onStartShouldSetResponderCapture as () => boolean)());
    await wait(7000);
    inFront(last);
  });

  // The page change is handled within the carousel, so this type of action must never get to the
  // general handler.
  test('the button of a gauge can bring the next page without running an action', async () => {
    const next = { value: { title: 'Next' }, action: { type: 'CLIENT_CAROUSEL_NEXT_ITEM' } };
    const gauge = { viewType: 'PROGRESS_WIDGET', submitButton: { button: next } };
    await draw(<ParallaxCarousel items={[{ value: gauge }, ...pictures('B')]} />);
    await wait(0);
    await fireEvent.press(screen.getByText('Next'));
    inFront('B');
    expect(mockHandler).not.toHaveBeenCalled();
  });

  test('a share with tracking is done by the card itself and reported once', async () => {
    const report = jest.spyOn(EventManager, 'triggerGenericClientEvent');
    const share = (tracking?: Tracking): CarouselItem => ({
      ...pictures('Share')[0],
      action: { type: 'CLIENT_SHARE', tracking, params: { dataAction: { shareContext: {} } } },
    });
    const { rerender } = await draw(<ParallaxCarousel items={[share({ ck: 'Offer' })]} />);
    await fireEvent.press(inFront('Share'));
    expect(report.mock.calls.map(([{ eventName }]) => eventName)).toEqual(['Offer_wd_it']);
    expect(mockHandler).not.toHaveBeenCalled();
    await rerender(<ParallaxCarousel items={[share()]} />);
    await fireEvent.press(inFront('Share'));
    expect(mockHandler).toHaveBeenCalledTimes(1);
    // The count covers both presses, so it stays at 1 only if the press without tracking reports
    // nothing.
    expect(report).toHaveBeenCalledTimes(1);
  });
});

describe('the swiper', () => {
  const { width, height } = Dimensions.get('screen');

  // The limit itself doesn't count as a swipe: 0.2 of the width leaves the card and 0.21 throws
  // it. Upwards even 0.9 of the height is not enough, while downwards 0.21 is.
  test.each([
    ['by a fifth of the width leaves the card', 0.2, 0, false],
    ['by more than a fifth of the width throws the card off', 0.21, 0, true],
    ['far to the left throws the card off', -0.5, 0, true],
    ['far up leaves the card', 0, -0.9, false],
    ['far down throws the card off', 0, 0.21, true],
  ])('a drag %s', (_, across, down, expected) => {
    expect(isSwipe({ x: across * width, y: down * height })).toBe(expected);
  });

  test('ends after five cards', async () => {
    await draw(<SwiperWidget widgetData={undefined} />);
    const names: string[] = [];
    // `queryByRole` throws if it finds several matches, so the loop also proves that one card at a
    // time is offered to screen readers. It ends when no card is left.
    for (let card = screen.queryByRole('img'); card; card = screen.queryByRole('img')) {
      names.push(card.props['aria-label']);
      await fireEvent(card, 'accessibilityAction', { nativeEvent: { actionName: 'increment' } });
    }
    expect(names).toEqual(['1 of 5', '2 of 5', '3 of 5', '4 of 5', '5 of 5']);
  });
});
