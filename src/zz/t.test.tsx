/*
 * Exercises storage, a store, navigation and native views together in the test runner. The first
 * test renders a screen and presses its counter; the second loads `sys` for another platform and
 * compares it with an ordinary load.
 */
import { DatabaseSync } from 'node:sqlite';
import { render, screen, fireEvent } from '@testing-library/react-native';
import { useState } from 'react';
import { Platform, Text, Pressable } from 'react-native';
import { configureStore } from '@reduxjs/toolkit';
import { createApi } from '@reduxjs/toolkit/query/react';
import { Provider } from 'react-redux';
import { FlashList } from '@shopify/flash-list';
import LottieView from 'lottie-react-native';
import Animated, { useSharedValue } from 'react-native-reanimated';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import Svg, { Path } from 'react-native-svg';
import { LinearGradient } from 'expo-linear-gradient';
import * as SQLite from 'expo-sqlite';
import * as SecureStore from 'expo-secure-store';
import { loadAs } from '@/testing/loadAs';

const Stack = createStackNavigator();
function Screen() {
  const [n, setN] = useState(0);
  const v = useSharedValue(1);
  return (
    <Animated.View style={{ opacity: v }}>
      <Pressable onPress={() => setN(n + 1)}><Text>count {n}</Text></Pressable>
      <Svg><Path d="M0 0" /></Svg><LinearGradient colors={['red', 'blue']} />
      <FlashList data={[1, 2]} renderItem={({ item }) => <Text>item {item}</Text>} />
      <LottieView source={{ uri: 'x' }} />
    </Animated.View>
  );
}
test('all', async () => {
  const db = new DatabaseSync(':memory:');
  expect(db.prepare('select 1 as a').get()).toEqual({ a: 1 });
  // Time zero is midnight UTC, and `getHours` answers in local time. The test thus needs a time
  // zone such as UTC+5:30, where the hour is 5.
  expect(new Date(0).getHours()).toBe(5);
  expect(Platform.OS).toBe('android');
  await AsyncStorage.setItem('a', 'b');
  expect(await AsyncStorage.getItem('a')).toBe('b');
  // The store starts with undefined state, so the default of 1 applies.
  const store = configureStore({ reducer: { a: (s: number = 1) => s } });
  // Checks only that these imports exist; none of them is called.
  expect([createApi, createBottomTabNavigator, SQLite.openDatabaseAsync, SecureStore.getItemAsync].every(Boolean)).toBe(true);
  await render(
    <Provider store={store}><SafeAreaProvider><NavigationContainer>
      <Stack.Navigator><Stack.Screen name="a" component={Screen} /></Stack.Navigator>
    </NavigationContainer></SafeAreaProvider></Provider>,
  );
  // The text has no press handler of its own, so the event goes up to the Pressable around it.
  await fireEvent.press(screen.getByText('count 0'));
  expect(screen.getByText('count 1')).toBeTruthy();
});
test('ios', async () => {
  // The `require` must stay inside the callback: `sys` reads the platform while it loads, so a
  // static import would fix it too early.
  const m = loadAs('ios', () => require('./sys') as typeof import('./sys'));
  expect(m.sys).toBe('ios');
  // An ordinary load must still give Android after the iOS one.
  expect((require('./sys') as typeof import('./sys')).sys).toBe('android');
  await render(<m.Comp />);
  expect(screen.getByText('ios 0')).toBeTruthy();
});
