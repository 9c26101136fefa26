import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import {
  createNavigationContainerRef,
  NavigationContainer,
  type ParamListBase,
} from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';
import { useArrivalNudges } from './useArrivalNudges';

const mockPush = jest.fn();
jest.mock('@/navigation/navigationService', () => ({ push: () => mockPush() as void }));
jest.mock('@/serverPages/actions/useActionHandler', () => ({ useActionHandler: () => ({}) }));

const Tab = createBottomTabNavigator<ParamListBase>();
const navigation = createNavigationContainerRef<ParamListBase>();
const newAnswer = () => ({ nudges: { BOTTOMSHEET: { pageResponse: { slots: [] } } } });

function Home({ route }: { route: { params?: object } }) {
  const { nudges } = route.params as ReturnType<typeof newAnswer>;
  useArrivalNudges({ nudges, pageKey: 0 });
  return null;
}

test('the same sheet can open again after the user has come back from another tab', async () => {
  jest.useFakeTimers();
  await render(
    <NavigationContainer ref={navigation}>
      <Tab.Navigator>
        <Tab.Screen name="home" component={Home} initialParams={newAnswer()} />
        <Tab.Screen name="other">{() => null}</Tab.Screen>
      </Tab.Navigator>
    </NavigationContainer>,
  );
  const sheetsAfterAnswer = async () => {
    await act(async () => navigation.setParams(newAnswer()));
    await act(() => jest.advanceTimersByTimeAsync(600));
    return mockPush.mock.calls.length;
  };
  // The second answer replaces the first one before the sheet of the first has opened.
  expect([await sheetsAfterAnswer(), await sheetsAfterAnswer()]).toEqual([1, 1]);
  await act(async () => navigation.navigate('other'));
  await act(async () => navigation.navigate('home'));
  expect([await sheetsAfterAnswer(), await sheetsAfterAnswer()]).toEqual([2, 2]);
  jest.useRealTimers();
});
