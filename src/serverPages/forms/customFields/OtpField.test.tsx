/*
 * Runs the code field against a simulated phone that can deliver an SMS, fail to read it or lack
 * the module for it. The tests follow what the field passes to `onChange`: `undefined` while the
 * code is incomplete, and `{ otp }` once all boxes are filled. Each mount reports `undefined`
 * first, so the expected lists start with it. The last group replaces the timers and the clock to
 * step through the countdown of the resend button.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { phone } from '@/native/simulated/phone';
import type { OtpFieldData } from '@/network/wire/form';
import { EventManager } from '@/platform/analytics/EventManager';
import { pressKey } from '../texts/OTPInput';
import { OtpField } from './OtpField';

/**
 * Jest moves `jest.mock` above the imports and lets its factory use outer variables only if their
 * names start with `mock`, so this prefix has to stay.
 */
const mockHandler = jest.fn();
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({ handler: mockHandler, actionState: { isLoading: false } }),
}));

const report = jest.spyOn(EventManager, 'triggerGenericClientEvent').mockImplementation();
const onChange = jest.fn();

// `clearAllMocks` forgets the calls but keeps the implementations, so `report` goes on swallowing
// events in later tests.
beforeEach(async () => {
  await phone.reset();
  jest.clearAllMocks();
});

// The columns are the code in the boxes, the key, the code after it and the position of the focus.
// A digit moves the focus to the next empty box, which is position 4, past the last box, when the
// code is full. Backspace moves it to the box before the emptied one: "1234" becomes "123" with
// focus 2. In an empty code it stays at 0.
test.each([
  ['', '1', '1', 1],
  ['12', '3', '123', 3],
  ['123', '4', '1234', 4],
  ['1234', '5', '1234', 4],
  ['1234', 'Backspace', '123', 2],
  ['123', 'Backspace', '12', 2],
  ['1', 'Backspace', '', 0],
  ['', 'Backspace', '', 0],
])(
  'in boxes with "%s", the key %s leaves "%s" and moves the focus to position %i',
  (held, key, left, focus) => {
    // Pads a code to four boxes: "12" becomes `['1', '2', '', '']`.
    const boxes = (code: string) =>
      Array.from({ length: 4 }, (_, position) => code[position] ?? '');
    expect(pressKey(boxes(held), key)).toEqual({ entries: boxes(left), focus });
  },
);

const show = (data: OtpFieldData = {}, errors?: string[]) =>
  render(<OtpField data={data} errors={errors} onChange={onChange} />);
/**
 * The SMS reaches the field through a callback outside React's events, so `act` is needed for the
 * new state to be drawn before the next check.
 */
const receive = (text: string) =>
  act(async () => phone.modules.DeviceModule.change({ sms: { senderId: 'VK-BANK', text } }));
const type = (key: string) => userEvent.type(screen.getByLabelText('Digit 1 of 4'), key);
/**
 * Keeps just the value of each report and drops the flag that tells whether the user caused it.
 */
const written = () => onChange.mock.calls.map(([value]) => value as unknown);

test('a code that comes by SMS is the field’s value until the user changes it', async () => {
  await show();
  screen.getByText('Auto-fetching OTP, Please wait');
  await receive('Your code comes soon');
  await receive('1234 is your code');
  screen.getByText('Verified!');
  // The first report comes from the view, not from the user.
  expect(onChange.mock.calls).toEqual([[undefined, false], [{ otp: '1234' }]]);

  await type('{Backspace}');
  expect(screen.queryByText('Verified!')).toBeNull();
  await type('5');
  expect(screen.queryByText('Verified!')).toBeNull();
  await type('{Backspace}');
  await type('{Backspace}');
  // Four keys give three reports. Backspace leaves "123" and reports `undefined`, 5 completes
  // "1235", and the next Backspace reports `undefined` again. The last one goes from "123" to
  // "12", and an incomplete code isn't reported twice. The keys change the end of the code
  // although they are typed into the first box.
  expect(written().slice(2)).toEqual([undefined, { otp: '1235' }, undefined]);
  const calls = phone.callLog.map(({ args }) => args);
  // Neither the analytics events nor the arguments of the native calls may contain the code,
  // whether received (1234) or typed (1235).
  expect(JSON.stringify([report.mock.calls, calls])).not.toMatch(/123[45]/);
});

test('when the number of boxes changes, the field waits for a code of the new length', async () => {
  const { rerender } = await show();
  await receive('1234 is your code');
  await rerender(<OtpField data={{ length: 6 }} onChange={onChange} />);
  screen.getByText('Auto-fetching OTP, Please wait');
  await rerender(<OtpField data={{ length: 8 }} onChange={onChange} />);
  // The capture for six boxes still runs and takes these six digits, but its answer is ignored.
  await receive('123456 is your code');
  screen.getByText('Auto-fetching OTP, Please wait');
  await receive('12345678 is your code');
  screen.getByText('Verified!');
  // The step from four to six boxes drops the code and reports `undefined`. The step from six to
  // eight reports nothing, because the field is empty already.
  expect(written()).toEqual([undefined, { otp: '1234' }, undefined, { otp: '12345678' }]);
});

test.each([
  ['can’t read the SMS', () => phone.raise('OTPCaptureModule', 'captureFails')],
  ['has no module for reading SMS', undefined],
])('on a phone that %s the user can paste the code', async (_, fail) => {
  // The module has to go before the field is drawn, because the capture starts when the field
  // mounts.
  if (!fail) {
    phone.remove('OTPCaptureModule');
  }
  await show({ length: 6 });
  await act(async () => fail?.());
  expect(screen.queryByText(/wait/)).toBeNull();
  expect(report).toHaveBeenCalledWith(
    {
      eventType: 'OTP_EVENT',
      eventName: 'OTP_AUTO_CAPTURE_FAILURE',
      params: { msg: 'otp capture failed' },
    },
    ['Vurorov', 'Relic'],
  );
  // Four digits are too few for six boxes, and six digits don't fit from the second box on, so
  // neither paste is reported. The whole code pasted into the first box is.
  await userEvent.paste(screen.getByLabelText('Digit 1 of 6'), '1234');
  await userEvent.paste(screen.getByLabelText('Digit 2 of 6'), '123456');
  expect(written()).toEqual([undefined]);
  await userEvent.paste(screen.getByLabelText('Digit 1 of 6'), '123456');
  expect(written()).toEqual([undefined, { otp: '123456' }]);
});

test('errors are shown only under a complete code, and a refused code isn’t reported again', async () => {
  await show({}, ['Incorrect OTP']);
  expect(screen.queryByText('Incorrect OTP')).toBeNull();
  await receive('1111');
  screen.getByText('Incorrect OTP');
  // All four boxes are full, so this key changes nothing, and the refused code must not be sent to
  // the form a second time.
  await type('5');
  expect(written()).toEqual([undefined, { otp: '1111' }]);
  await type('{Backspace}');
  expect(screen.queryByText('Incorrect OTP')).toBeNull();
});

describe('the button for another code', () => {
  // The fake timers also replace `Date`, so the clock that the countdown reads moves along with
  // them.
  beforeEach(() => {
    jest.useFakeTimers();
  });
  afterEach(() => {
    jest.useRealTimers();
  });

  // Every second needs an `act` of its own. The countdown sets its next timer only after the last
  // change was drawn, so a single jump of 15 seconds would fire just one timer.
  async function pass(seconds: number) {
    for (let second = 0; second < seconds; second += 1) {
      await act(async () => jest.advanceTimersByTime(1000));
    }
  }
  const resend = () => screen.getByRole('button');
  const label = () => screen.getByText(/^Resend/).props.children as string;
  const action = { type: 'SEND' };

  test('works after a countdown, and only once for two quick taps', async () => {
    await show({ resendText: { value: { title: 'Again' }, action } });
    expect(label()).toBe('Resend in 00:15');
    await pass(1);
    expect(label()).toBe('Resend in 00:14');
    // After 15 of 15 seconds the label shows 00:00 for one more second, so the button works only
    // after the 16th. That is why the tests below pass 16 seconds.
    await pass(14);
    expect(label()).toBe('Resend in 00:00');
    await pass(1);
    expect(label()).toBe('Resend OTP');

    // Both calls use the handler of the same render, in which the button is still enabled. So
    // `disabled` can't stop the second tap; `restart` has to refuse it.
    const press = resend().props.onClick as () => void;
    await act(async () => {
      press();
      press();
    });
    expect(mockHandler.mock.calls).toEqual([[action]]);
    expect(label()).toBe('Resend in 00:15');

    // The app is in the background, where no timer runs.
    jest.setSystemTime(Date.now() + 60_000);
    // One tick is enough to end the countdown, since the seconds left come from the clock and not
    // from the number of ticks.
    await pass(1);
    expect(label()).toBe('Resend OTP');
    await userEvent.setup({ advanceTimers: jest.advanceTimersByTime }).press(resend());
    expect(mockHandler).toHaveBeenCalledTimes(2);
  });

  // The two ways differ inside the field: a received code is held as captured digits, while a
  // typed one leaves the capture waiting. Asking for another code has to empty the boxes in both
  // cases and report `undefined`, so that the form doesn't keep the old code.
  test.each(['typed', 'received'])('removes a %s code and its error', async (way) => {
    await show({ resendText: { value: { title: 'Again' }, action } }, ['Incorrect OTP']);
    const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
    if (way === 'typed') {
      await user.type(screen.getByLabelText('Digit 1 of 4'), '1111');
    } else {
      await receive('1111');
    }
    screen.getByText('Incorrect OTP');
    await pass(16);
    await user.press(resend());
    expect(screen.queryByText('Incorrect OTP')).toBeNull();
    expect(screen.getByLabelText('Digit 1 of 4')).toHaveDisplayValue('');
    expect(written()).toEqual([undefined, { otp: '1111' }, undefined]);
  });

  test('stays disabled if the server says so', async () => {
    // The title "Retry Later" keeps the button disabled even after the countdown, though the label
    // is the usual one.
    await show({ resendText: { value: { title: 'Retry Later' }, action } });
    await pass(16);
    expect(label()).toBe('Resend OTP');
    expect(resend()).toBeDisabled();
  });
});
