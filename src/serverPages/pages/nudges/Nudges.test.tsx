import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { Nudges, type NudgeParams } from './Nudges';

const Stack = createStackNavigator<{ sheet: NudgeParams }>();

test('the user can close a locked sheet if the phone fails to close the app', async () => {
  jest.useFakeTimers();
  const params = { url: '', canDismissBottomSheet: false, appClosesIn: 5000 };
  await render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="sheet" component={Nudges} initialParams={params} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  const pass = (time: number) => act(async () => jest.advanceTimersByTimeAsync(time));
  await pass(7900);
  expect(screen.queryByRole('button', { name: 'Close' })).toBeNull();
  await pass(200);
  expect(screen.getByRole('button', { name: 'Close' })).toBeTruthy();
  jest.useRealTimers();
});
