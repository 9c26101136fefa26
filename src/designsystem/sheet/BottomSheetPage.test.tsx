/*
 * Runs the sheet in a real stack navigator with fake timers, and checks which screens remain and
 * how often `onClose` was called. Each test opens the sheet on top of two other screens. Most then
 * drag the handle or press the backdrop, and move the clock past the animations and timers that
 * delay the closing. The navigation ref and the `onClose` mock are shared, so the mock is cleared
 * before each test.
 */
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';
import type { GestureResponderEvent, GestureResponderHandlers } from 'react-native';
import { BottomSheetPage } from './BottomSheetPage';

const Stack = createStackNavigator();
/**
 * Lets the tests read the routes and go back from outside the components. It is connected once
 * `openSheet` has rendered the container.
 */
const navigation = createNavigationContainerRef();
const onClose = jest.fn();

beforeEach(() => {
  jest.useFakeTimers();
  onClose.mockClear();
});
afterEach(() => jest.useRealTimers());

/**
 * The async form also lets promises settle between timers, and `act` applies the state updates
 * before the next check.
 */
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const screenNames = () => navigation.getRootState()?.routes.map(({ name }) => name);
const backdrop = () => screen.getByRole('button', { name: 'Close' });
const handle = () => screen.getByRole('button', { name: 'Drag down to close' });

/**
 * The default wait is longer than the 200 ms in which the sheet slides up. A shorter one lets a
 * test press while the sheet has only just opened.
 */
async function openSheet(props: Partial<ComponentProps<typeof BottomSheetPage>>, wait = 500) {
  // With two screens below the sheet, going back once too often shows up as a missing `Page`.
  const routes = [{ name: 'Home' }, { name: 'Page' }, { name: 'Sheet' }];
  await render(
    <NavigationContainer ref={navigation} initialState={{ routes, index: 2 }}>
      <Stack.Navigator screenOptions={{ presentation: 'transparentModal', headerShown: false }}>
        <Stack.Screen name="Home">{() => null}</Stack.Screen>
        <Stack.Screen name="Page">{() => null}</Stack.Screen>
        <Stack.Screen name="Sheet">
          {() => <BottomSheetPage onClose={onClose} {...props} />}
        </Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  await pass(wait);
}

const STEPS = 4;

/** Drags the handle down at an even speed and lets go. */
async function drag(distance: number, milliseconds: number) {
  // For a distance of 160 in 800 ms, step 1 is at 40 and time 201, and step 4 is at 160 and time
  // 801.
  const touch = (step: number) => ({
    y: (distance * step) / STEPS,
    time: 1 + (milliseconds * step) / STEPS,
  });
  // `PanResponder` works out distance and speed from `touchHistory`, so each event needs the
  // previous position as well as the current one. Step 0 has no earlier step and uses itself,
  // which means no movement.
  const event = (step: number) => {
    const [last, current] = [touch(Math.max(step - 1, 0)), touch(step)];
    const track = {
      touchActive: true,
      previousPageX: 0,
      previousPageY: last.y,
      currentPageX: 0,
      currentPageY: current.y,
      currentTimeStamp: current.time,
    };
    return {
      nativeEvent: { touches: [{}] },
      touchHistory: {
        touchBank: [track],
        numberActiveTouches: 1,
        indexOfSingleActiveTouch: 0,
        mostRecentTimeStamp: current.time,
      },
    } as unknown as GestureResponderEvent;
  };

  const responder = handle().props as Required<GestureResponderHandlers>;
  // The handlers run in the order in which React Native calls them. The start resets the gesture,
  // and the first move gives it the distance that decides whether this is a drag. The grant then
  // sets the distance back to zero, so only steps 2 to 4 count: a drag of 160 moves the sheet by
  // 120.
  await act(() => {
    responder.onStartShouldSetResponderCapture(event(0));
    responder.onMoveShouldSetResponderCapture(event(1));
    expect(responder.onMoveShouldSetResponder(event(1))).toBe(true);
    responder.onResponderGrant(event(1));
    for (let step = 2; step <= STEPS; step += 1) {
      responder.onResponderMove(event(step));
    }
    responder.onResponderRelease(event(STEPS));
  });
}

// The sheet closes beyond 100 points or above 1.5 points per millisecond. Three quarters of each
// distance count, so 80 gives 60 and 160 gives 120. The flick of 40 gives only 30, but its speed
// is 40 / 20 = 2. Upwards, both values are negative.
test.each([
  ['a slow drag of 80 leaves the sheet open', 80, 800, false],
  ['a slow drag of 160 closes the sheet', 160, 800, true],
  ['a flick of 40 closes the sheet', 40, 20, true],
  ['a flick upwards leaves the sheet open', -200, 20, false],
] as const)('%s', async (_, distance, milliseconds, isClosed) => {
  await openSheet({ canDismissBottomSheet: true });
  await drag(distance, milliseconds);
  await pass(1000);
  expect(screenNames()).toEqual(['Home', 'Page', ...(isClosed ? [] : ['Sheet'])]);
  // Without `isDismissActionPresent`, a drag goes back in the navigator and leaves `onClose`
  // alone.
  expect(onClose).not.toHaveBeenCalled();
});

test('dragging the sheet down runs its close action if it has one', async () => {
  await openSheet({ canDismissBottomSheet: true, isDismissActionPresent: true });
  await drag(160, 800);
  await pass(100);
  expect(onClose).toHaveBeenCalledTimes(1);
  // The mock closes nothing, so the sheet's route stays. A missing route would mean that the drag
  // had also gone back.
  expect(screenNames()).toEqual(['Home', 'Page', 'Sheet']);
});

test('taps beside the sheet close it at most once in a second', async () => {
  await openSheet({ canDismissBottomSheet: true });
  const tapAndWait = async (milliseconds: number) => {
    await fireEvent.press(backdrop());
    await pass(milliseconds);
  };
  // The first tap starts a delay of 300 ms, and the second, at 100 ms, doesn't restart it. So
  // nothing has happened at 299 ms, and `onClose` runs at 300 ms.
  await tapAndWait(100);
  await tapAndWait(199);
  expect(onClose).not.toHaveBeenCalled();
  await pass(1);
  expect(onClose).toHaveBeenCalledTimes(1);
  // This tap comes at 300 ms and its delay ends at 600 ms, within the second that ignores taps.
  // That second ends at 1300 ms, so the next tap counts and closes at 1600 ms.
  await tapAndWait(999);
  expect(onClose).toHaveBeenCalledTimes(1);
  await pass(1);
  await tapAndWait(300);
  expect(onClose).toHaveBeenCalledTimes(2);
});

test('a double tap that opens the sheet does not close it again', async () => {
  await openSheet({ canDismissBottomSheet: true }, 100);
  await fireEvent.press(backdrop());
  await pass(1000);
  expect(onClose).not.toHaveBeenCalled();
});

test('a sheet that the user cannot dismiss has no handle and no button beside it', async () => {
  await openSheet({});
  expect(screen.queryAllByRole('button')).toHaveLength(0);
});

test.each([
  ['a tap beside it', () => fireEvent.press(backdrop())],
  ['a drag', () => drag(160, 800)],
])('a sheet that is closed just after %s closes no other screen', async (_, close) => {
  await openSheet({ canDismissBottomSheet: true });
  await close();
  await pass(10);
  // At 10 ms, both the delay after a tap and the slide after a drag are still running. Whatever
  // they do later must not reach `Page`, which is now in front.
  await act(() => navigation.goBack());
  await pass(1000);
  expect(onClose).not.toHaveBeenCalled();
  expect(screenNames()).toEqual(['Home', 'Page']);
});
