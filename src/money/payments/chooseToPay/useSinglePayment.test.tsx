import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render } from '@testing-library/react-native';
import { useEffect } from 'react';
import { navigationRef } from '@/navigation/navigationRef';
import { useSinglePayment } from './useSinglePayment';

const Stack = createStackNavigator<Record<'Amount' | 'Sheet' | 'Payment', undefined>>();

type Press = ReturnType<typeof useSinglePayment>;
let press: Press;
let consent: Press;
function AmountScreen() {
  const onPress = useSinglePayment();
  const onConsent = useSinglePayment();
  useEffect(() => {
    press = onPress;
    consent = onConsent;
  });
  return null;
}
const Other = () => null;

const tap = async (by: Press, pay: jest.Mock) => {
  await act(async () => by(pay));
  return pay.mock.calls.length;
};
const opening = (name: string) => jest.fn(async () => navigationRef.navigate(name));
const close = () => act(async () => navigationRef.goBack());

beforeEach(async () => {
  await render(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator screenOptions={{ animation: 'none' }}>
        <Stack.Screen name="Amount" component={AmountScreen} />
        <Stack.Screen name="Sheet" component={Other} />
        <Stack.Screen name="Payment" component={Other} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
});

test('a press works again once its screen is back in front', async () => {
  const pay = opening('Payment');
  await tap(press, pay);
  expect(await tap(press, pay)).toBe(1);
  await close();
  expect(await tap(press, pay)).toBe(2);
});

test('a press that opens no screen doesn’t block the next one, even if it fails', async () => {
  const refused = jest.fn(async () => undefined);
  await tap(press, refused);
  expect(await tap(press, refused)).toBe(2);
  const failing = jest.fn().mockRejectedValue(new Error('no phone'));
  await tap(press, failing);
  expect(await tap(press, failing)).toBe(2);
});

test('a call that never settles blocks the next press for a few seconds only', async () => {
  jest.useFakeTimers();
  const silent = jest.fn(() => new Promise(() => undefined));
  await tap(press, silent);
  expect(await tap(press, silent)).toBe(1);
  await act(async () => jest.advanceTimersByTime(5_000));
  expect(await tap(press, silent)).toBe(2);
  jest.useRealTimers();
});

test('a sheet above the screen accepts one press too', async () => {
  await tap(press, opening('Sheet'));
  const pay = opening('Payment');
  await tap(consent, pay);
  expect(await tap(consent, pay)).toBe(1);
  await close();
  await close();
  await tap(press, opening('Sheet'));
  expect(await tap(consent, pay)).toBe(2);
});

test('a user who goes back before a press has settled can press again', async () => {
  await tap(press, opening('Sheet'));
  await tap(
    consent,
    jest.fn(async () => navigationRef.goBack()),
  );
  expect(await tap(consent, jest.fn())).toBe(1);
});
