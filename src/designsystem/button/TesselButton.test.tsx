/*
 * Renders `TesselButton` with records of several kinds and checks what is shown and what a press
 * does. Most tests go through `draw` and `press` and share one `onClick` mock, which is cleared
 * after each test. The timer tests store an end time before they draw, because the button reads it
 * when it mounts. The menu tests register an action handler first, open the menu before each test,
 * and then change the state that the handler reports.
 */
import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import type { ButtonValue } from '@/network/wire/value';
import { TimedAsyncStore } from '@/platform/storage/TimedAsyncStore';
import { DeviceStateContext } from '@/platform/system/windowSize';
import { registerActionHandler } from './buttonActionHandler';
import { TesselButton, type TesselButtonProps } from './TesselButton';

const onClick = jest.fn();
afterEach(() => onClick.mockClear());

async function draw(value: ButtonValue, state?: Omit<TesselButtonProps, 'value'>) {
  await render(<TesselButton value={value} onClick={onClick} {...state} />);
}
/**
 * Finds an element by its host type where there is no text or label to go by, such as the `Modal`.
 * The `!` only quiets the type checker: the result is undefined if nothing matches.
 */
const host = (type: string) => screen.container.queryAll((node) => node.type === type)[0]!;
const press = (name: string) => fireEvent.press(screen.getByText(name));

// Plain objects inherit a `constructor`, so a simple lookup among the variants would find a
// function for that kind. It has to be drawn as a default button instead. A tooltip or menu button
// opens its own layer and leaves `onClick` alone.
test.each<[ButtonValue['buttonViewType'], number]>([
  ['SOLID', 1],
  [undefined, 1],
  ['constructor' as 'SOLID', 1],
  ['WITH_TAG', 1],
  ['TOOLTIP', 0],
  ['EXPANDABLE', 0],
])('pressing a button of kind %s calls `onClick` %i times', async (buttonViewType, calls) => {
  await draw({ buttonViewType, title: 'Pay' });
  await press('Pay');
  expect(onClick).toHaveBeenCalledTimes(calls);
});

// A record's `disabled` wins over an `isDisabled` of false. While loading, the button keeps its
// normal title even if it is also disabled, and falls back to `disabledTitle` when the title is
// absent or not a text.
test.each<[Partial<ButtonValue>, Omit<TesselButtonProps, 'value'>, string]>([
  [{}, { isDisabled: true }, 'Enter the PIN'],
  [{ disabled: true }, { isDisabled: false }, 'Enter the PIN'],
  [{}, { isLoading: true, isDisabled: true }, 'Continue'],
  [{ title: undefined }, { isLoading: true }, 'Enter the PIN'],
  [{ title: {} as string }, { isLoading: true }, 'Enter the PIN'],
])('a button with the record %j and the props %j ignores presses', async (value, state, title) => {
  // The row's record is spread last, so that an explicit `title: undefined` removes the default
  // title.
  await draw({ title: 'Continue', disabledTitle: 'Enter the PIN', ...value }, state);
  await press(title);
  expect(onClick).not.toHaveBeenCalled();
  expect(screen.getByRole('button')).toBeDisabled();
});

test('a button without a record is not drawn', async () => {
  await render(<TesselButton value={undefined} />);
  expect(screen.toJSON()).toBeNull();
});

test('a tooltip shows the text of its props rather than that of its record, until a press outside', async () => {
  await draw({ buttonViewType: 'TOOLTIP', title: '?', toolTipText: 'Own' }, { tooltipText: 'Why' });
  await press('?');
  expect(screen.getByText('Why')).toBeOnTheScreen();
  // The area around the box has no text, so it is found by its label.
  await fireEvent.press(screen.getByLabelText('Close'));
  expect(screen.queryByText('Why')).toBeNull();
});

describe('a timer button', () => {
  // A fixed clock makes the remaining time exact, so the tests can compare whole countdown texts.
  beforeEach(() => jest.useFakeTimers({ now: 1_000_000 }));
  afterEach(() => jest.useRealTimers());

  const value: ButtonValue = {
    buttonViewType: 'TIMER_BUTTON',
    title: 'Resend',
    timer: { clientTimer: true, timerKeyType: 'OTP', prefix: { title: 'Wait' } },
  };
  // The async variant also lets pending promises settle, and `act` applies the state updates that
  // follow.
  const wait = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

  test('counts down, and can be pressed one second before the end', async () => {
    await TimedAsyncStore.setItem('OTP', Date.now() + 65_000, 65_000);
    await draw(value);
    // The text ends in a space because the countdown puts one before the suffix, which this timer
    // lacks.
    await press('Wait 01:05 ');
    // 65 - 63 leaves 2 seconds, which is still more than the 1000 ms at which the button becomes
    // enabled.
    await wait(63_000);
    await press('Wait 02 ');
    expect(onClick).not.toHaveBeenCalled();
    // Now exactly 1000 ms remain. The test for waiting is `timer > 1000`, so the button is enabled
    // and shows its own title again.
    await wait(1000);
    await press('Resend');
    expect(onClick).toHaveBeenCalledTimes(1);
  });

  test('shows a countdown that was started again when it gets a fresh record', async () => {
    await TimedAsyncStore.setItem('OTP', Date.now() + 5000, 5000);
    await draw(value);
    await TimedAsyncStore.setItem('OTP', Date.now() + 65_000, 65_000);
    // The stored time is read again only when the `timer` object is a different one, hence the
    // copy. Its contents may be equal.
    await screen.rerender(<TesselButton value={{ ...value, timer: { ...value.timer } }} />);
    expect(screen.getByText('Wait 01:05 ')).toBeOnTheScreen();
  });

  // An explicit false takes precedence over the countdown, which only decides when `isDisabled` is
  // undefined. The enabled button shows its title, not the remaining time.
  test('can be pressed during the countdown if its props enable it', async () => {
    await TimedAsyncStore.setItem('OTP', Date.now() + 65_000, 65_000);
    await draw(value, { isDisabled: false });
    await press('Resend');
    expect(onClick).toHaveBeenCalledTimes(1);
  });

  // The first two rows store a usable time, later than the clock's 1,000,000, so it is the record
  // alone that keeps the button away. The last two have a proper record but no number in the
  // store.
  test.each<[string, ButtonValue['timer'], unknown]>([
    ['the app does not keep its time', { ...value.timer, clientTimer: false }, 2_000_000],
    ['its record names no timer', { clientTimer: true }, 2_000_000],
    ['the stored end is not a time', value.timer, 'soon'],
    ['no end is stored', value.timer, undefined],
  ])('is not drawn if %s', async (_, timer, stored) => {
    await TimedAsyncStore.setItem('OTP', stored, stored ? 65_000 : 0);
    await draw({ ...value, timer });
    expect(screen.queryByRole('button')).toBeNull();
  });
});

describe('a menu', () => {
  const run = jest.fn();
  // The registered hook reads this variable on each render, so a test assigns a new state and then
  // rerenders.
  let actionState = { isLoading: false, isSuccess: false };
  let leaveScreen = () => {};
  // Keeps the listener that the open menu adds for `blur`, so that a test can call it as if the
  // user had left the screen.
  const navigation = {
    addListener: (_: 'blur', listener: () => void) => {
      leaveScreen = listener;
      return () => undefined;
    },
  };

  const action = { type: 'REMOVE_ACCOUNT' };
  // The null entry and the one without a `value` draw nothing and must not break the menu. "Idle"
  // is drawn but has no action.
  const value: ButtonValue = {
    buttonViewType: 'EXPANDABLE',
    title: 'More',
    buttons: [
      null as unknown as object,
      { value: { title: 'Remove' }, action },
      { action },
      { value: { title: 'Idle' } },
    ],
  };
  // Builds new elements on each call, since React may skip a rerender that is given the very same
  // element.
  const menu = () => (
    <NavigationContext value={navigation as never}>
      <DeviceStateContext value={{ width: 360, height: 780 }}>
        <TesselButton value={{ ...value }} />
      </DeviceStateContext>
    </NavigationContext>
  );

  // Must come before the first render, because a view keeps the hook that it found when it
  // mounted.
  beforeAll(() => registerActionHandler(() => ({ handler: run, actionState })));
  beforeEach(async () => {
    actionState = { isLoading: false, isSuccess: false };
    // The menu opens in the callback of `measureInWindow`, so the mock has to report a place at
    // once.
    jest
      .spyOn(View.prototype, 'measureInWindow')
      .mockImplementation((report: unknown) => (report as (...frame: number[]) => void)(300, 100));
    await render(menu());
    await press('More');
  });
  afterEach(() => jest.restoreAllMocks());

  test('runs the action of a pressed entry, and then closes', async () => {
    // An entry without an action neither runs anything nor closes the menu, so "Remove" can still
    // be pressed afterwards.
    await press('Idle');
    await press('Remove');
    expect(run.mock.calls).toEqual([[action]]);
    expect(screen.queryByText('Remove')).toBeNull();
  });

  test.each<[string, () => unknown]>([
    ['a press outside', () => fireEvent.press(screen.getByLabelText('Close'))],
    ['the back button', () => fireEvent(host('Modal'), 'requestClose')],
    ['the user leaving the screen', () => act(() => leaveScreen())],
    [
      'an action that succeeds',
      () => {
        // The menu closes when `isSuccess` changes to true, which is why each test starts with
        // false.
        actionState = { isLoading: false, isSuccess: true };
        return screen.rerender(menu());
      },
    ],
  ])('is closed by %s', async (_, close) => {
    await close();
    expect(screen.queryByText('Remove')).toBeNull();
  });

  test('shows a loader over its entries while an action runs', async () => {
    actionState = { isLoading: true, isSuccess: false };
    await screen.rerender(menu());
    expect(screen.getByLabelText('Loading')).toBeOnTheScreen();
  });
});
