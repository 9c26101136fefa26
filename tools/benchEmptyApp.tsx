/*
 * Registers a minimal app that mounts navigation, a Redux store, gestures, animation and SVG
 * around a single row of text with a small icon. The store and the navigator are created once,
 * while the module is evaluated, so their cost falls before the first render. Registration comes
 * last and hands over the root component, whose providers enclose the only screen.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { configureStore, createSlice } from '@reduxjs/toolkit';
import { createApi, fakeBaseQuery } from '@reduxjs/toolkit/query/react';
import { registerRootComponent } from 'expo';
import { FlatList, Text } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import Svg, { Path } from 'react-native-svg';
import { Provider } from 'react-redux';

/** The libraries that the app starts with, and one text: what a start costs at least. */
const api = createApi({ baseQuery: fakeBaseQuery(), endpoints: () => ({}) });
const slice = createSlice({ name: 'empty', initialState: {}, reducers: {} });
/**
 * The key `api` has to equal the reducerPath of createApi, which is `api` unless set otherwise.
 */
const store = configureStore({ reducer: { api: api.reducer, empty: slice.reducer } });
const Stack = createStackNavigator();

/**
 * A list of one row mounts FlatList, the animated view and the SVG once each, so the first screen
 * exercises them all.
 */
function EmptyPage() {
  return (
    <FlatList
      data={['Empty page']}
      renderItem={({ item }) => (
        <Animated.View>
          <Text>{item}</Text>
          <Svg width={24} height={24}>
            <Path d="M4 12h16" stroke="black" />
          </Svg>
        </Animated.View>
      )}
    />
  );
}

function EmptyApp() {
  return (
    <SafeAreaProvider>
      <Provider store={store}>
        <GestureHandlerRootView style={{ flex: 1 }}>
          <NavigationContainer>
            <Stack.Navigator>
              <Stack.Screen name="empty" component={EmptyPage} />
            </Stack.Navigator>
          </NavigationContainer>
        </GestureHandlerRootView>
      </Provider>
    </SafeAreaProvider>
  );
}

registerRootComponent(EmptyApp);
