/*
 * Renders the app's outermost container and sends it keyboard events through `DeviceEventEmitter`,
 * then reads the bottom padding from its flattened style. The steps share one rendered container,
 * so each expectation builds on the events sent before it.
 */
import { act, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, StyleSheet, Text } from 'react-native';
import { SafeAreaViewWrapper } from './safeArea';

test('on Android every screen ends above the keyboard', async () => {
  await render(
    <SafeAreaViewWrapper testID="app">
      <Text>Page</Text>
    </SafeAreaViewWrapper>,
  );
  const room = () => StyleSheet.flatten(screen.getByTestId('app').props.style).paddingBottom;
  const keyboard = (event: string, height: number) =>
    act(() => DeviceEventEmitter.emit(event, { endCoordinates: { height } }));

  expect(room()).toBe(0);
  await keyboard('keyboardDidShow', 280);
  expect(room()).toBe(280);
  // A floating keyboard covers nothing, and Android subtracts the navigation bar from that.
  await keyboard('keyboardDidShow', -48);
  expect(room()).toBe(0);
  // The floating keyboard already left the padding at 0, so it has to rise again before hiding can
  // prove anything.
  await keyboard('keyboardDidShow', 320);
  await keyboard('keyboardDidHide', 0);
  expect(room()).toBe(0);
});
