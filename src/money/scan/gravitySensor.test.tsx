/*
 * Checks which phones may use the gravity sensor, and which page hears it. The first test calls
 * the rule directly. The second mounts two pages and goes through unlocking, enabling the setting,
 * navigation and locking in that order, collecting the events in one list that is compared at the
 * end.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { remoteValue, updateConfigStore } from '@/platform/remoteConfig/RemoteConfigSlice';
import { setAuthenticationState } from '@/session/AuthSlice';
import { checkGravitySensorState, useGravitySensor, useSensorAllowed } from './gravitySensor';

const on = { isEnabled: true, shouldCheckAllowList: true };

// Names must match exactly: for the phone "a", neither "A" nor "a b" counts. The block list wins
// over the allow list, and it still applies when the allow list isn't checked.
test.each([
  [on, ['a'], [], true],
  [on, [], [], false],
  [on, ['a'], ['a'], false],
  [on, ['A', 'a b'], [], false],
  [{ ...on, shouldCheckAllowList: false }, [], ['b'], true],
  [{ ...on, shouldCheckAllowList: false }, [], ['a'], false],
  [{ ...on, isEnabled: false }, ['a'], [], false],
])(
  'the phone "a" uses its sensor with %j, allowed %j and blocked %j: %p',
  (config, allowList, blockList, result) => {
    expect(checkGravitySensorState('a', { config, allowList, blockList })).toBe(result);
  },
);

test('only the page in front gets sensor events, and the sensor runs only while a page listens', async () => {
  await phone.reset();
  const { GravitySensorModule } = phone.modules;
  const heard: string[] = [];
  const Page = ({ route }: { route: { name: string } }) => {
    useGravitySensor(useSensorAllowed(), ({ isVertical }) => {
      heard.push(`${route.name} ${isVertical}`);
    });
    return null;
  };
  const { Navigator, Screen } = createStackNavigator();
  const hold = (isUpright: boolean) => act(async () => GravitySensorModule.change({ isUpright }));
  const view = await render(
    <Provider store={store}>
      <NavigationContainer ref={navigationRef}>
        <Navigator>
          <Screen name="home" component={Page} />
          <Screen name="scan" component={Page} />
        </Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await act(async () => store.dispatch(setAuthenticationState('AUTHENTICATED')));
  // Being unlocked isn't enough: `useSensorAllowed` returns false until the setting is enabled.
  expect(GravitySensorModule.state.isRunning).toBe(false);

  const config = remoteValue(JSON.stringify({ isEnabled: true, shouldCheckAllowList: false }));
  await act(async () => store.dispatch(updateConfigStore({ gravity_sensor_config: config })));
  // The order is that of `GravitySensorManager.init`, so 6 and 7 are the first and the subsequent
  // threshold for y.
  expect(phone.calls('GravitySensorModule', 'initialise')[0]?.args).toEqual([
    10, 6, 7, 10, 0.5, 1, 0,
  ]);
  await hold(true);
  // `home` stays mounted below `scan`, so without the focus check it would hear the next event
  // too.
  await act(async () => navigationRef.navigate('scan' as never));
  await hold(false);
  await act(async () => navigationRef.goBack());
  await hold(true);
  await act(async () => store.dispatch(setAuthenticationState('BIOMETRIC_PENDING')));
  // Leaving `AUTHENTICATED` ends the listening of the last page. The count of listeners falls from
  // 1 to 0, which stops the sensor.
  expect(GravitySensorModule.state.isRunning).toBe(false);
  expect(heard).toEqual(['home true', 'scan false', 'home true']);

  await view.unmount();
});
