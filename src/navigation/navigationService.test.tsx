import { NavigationContainer } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render } from '@testing-library/react-native';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from './navigationRef';
import {
  closeBetween,
  closePageBelow,
  goBack,
  navigate,
  navigateToHomepage,
  openOver,
  push,
  pushOnTop,
  replaceNavigationStack,
  resetAndPersistHomepage,
  resetNavigationStack,
} from './navigationService';

const Stack = createStackNavigator();
const NoScreen = () => null;

const openKeys = () => navigationRef.getRootState()?.routes.map(({ key }) => key.split('-')[0]);

test('an operation without a navigator is reported and dropped', () => {
  push('home', { url: '/a' });
  expect(phone.events.at(-1)).toMatchObject({ name: 'NAVIGATION_CONTAINER_NOT_READY' });
});

test('each way to open a page leaves the right pages open', async () => {
  await render(
    <NavigationContainer ref={navigationRef}>
      <Stack.Navigator>
        {['home', 'bottomTab', 'mpin', 'SearchScreen', 'AmountInput', 'Nudge'].map((name) => (
          <Stack.Screen key={name} name={name} component={NoScreen} />
        ))}
      </Stack.Navigator>
    </NavigationContainer>,
  );
  const searched = ['bottomTab', '/f', 'SearchScreen'];
  const steps: [() => void, string[]][] = [
    [() => resetNavigationStack('home', { url: '/a' }), ['/a']],
    [() => push('home', { url: '/b?x=1' }), ['/a', '/b']],
    [() => push('mpin', { url: '/c' }), ['/a', '/b', '/c']],
    [() => push('home', { url: '/b?x=2' }), ['/a', '/b']],
    [() => replaceNavigationStack('home', { url: '/d' }), ['/a', '/d']],
    [() => navigate('home', { url: '/e' }), ['/a', '/d']],
    [() => replaceNavigationStack('home', { url: '/a?x=2' }), ['/a']],
    [() => push('home', { url: '/d' }), ['/a', '/d']],
    [() => push('home', { url: '/e' }), ['/a', '/d', '/e']],
    [() => replaceNavigationStack('home', { url: '/a?x=3' }), ['/d', '/a']],
    [() => goBack(), ['/d']],
    [() => resetNavigationStack('home', { url: '/a' }), ['/a']],
    [() => push('home', { url: '/homepage' }, true), ['/a', 'bottomTab']],
    [() => push('home', { url: '/cards/home' }, true), ['/a', 'bottomTab']],
    [() => resetAndPersistHomepage('home', { url: '/f' }), ['bottomTab', '/f']],
    [() => push('SearchScreen', { url: '' }), searched],
    [() => push('SearchScreen', { url: '' }), searched],
    [() => push('home', { url: '' }), [...searched, 'home']],
    [() => push('SearchScreen', { url: '' }), [...searched, 'home', 'SearchScreen']],
    [() => resetAndPersistHomepage('mpin', { url: '/c' }), ['bottomTab', '/c']],
    [() => push('home', { url: '/b' }), ['bottomTab', '/c', '/b']],
    [() => openOver(['mpin'], 'home', { url: '/d' }), ['bottomTab', '/c', '/d']],
    [() => push('mpin', { url: '/e' }), ['bottomTab', '/c', '/d', '/e']],
    [() => openOver(['mpin'], 'home', { url: '/d' }), ['bottomTab', '/c', '/e', '/d']],
    [() => pushOnTop('mpin', { url: '/c' }), ['bottomTab', '/e', '/d', '/c']],
    [() => push('home', { url: '/b' }), ['bottomTab', '/e', '/d', '/c', '/b']],
    [() => closeBetween(['bottomTab'], 'mpin'), ['bottomTab', '/c', '/b']],
    [() => closeBetween(['SearchScreen'], 'home'), ['bottomTab', '/c', '/b']],
    [() => closeBetween(['SearchScreen', 'bottomTab'], 'home'), ['bottomTab', '/b']],
    [() => openOver(['SearchScreen'], 'home', { url: '/d' }), ['bottomTab', '/d']],
    [() => closePageBelow('home'), ['bottomTab', '/d']],
    [() => push('mpin', { url: '/c' }), ['bottomTab', '/d', '/c']],
    [() => push('Nudge', { url: '/n' }), ['bottomTab', '/d', '/c', '/n']],
    [() => push('SearchScreen', { url: '/s' }), ['bottomTab', '/d', '/c', '/n', '/s']],
    [() => closePageBelow('SearchScreen'), ['bottomTab', '/d', '/s']],
    // A payment for another app is the only open page, and home is missing until it is needed.
    [() => resetNavigationStack('home', { url: '/txn/amt' }), ['/txn/amt']],
    [() => push('home', { url: '/b' }), ['/txn/amt', '/b']],
    [() => push('home', { url: '/txn/amt' }), ['bottomTab', '/txn/amt']],
    [() => resetNavigationStack('home', { url: '/txn/amt' }), ['/txn/amt']],
    [() => push('mpin', { url: '/c' }), ['/txn/amt', '/c']],
    [() => closePageBelow('mpin'), ['bottomTab', '/c']],
    [() => navigateToHomepage(true), ['bottomTab']],
  ];
  for (const [step, keys] of steps) {
    await act(step);
    expect(openKeys()).toEqual(keys);
  }
  expect(navigationRef.getRootState()?.routes[0]?.params).toEqual({
    screen: 'UPI',
    params: { closeCamera: true, showScanner: undefined },
  });
});
