import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import {
  createNavigationContainerRef,
  NavigationContainer,
  type ParamListBase,
} from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';
import { phone } from '@/native/simulated/phone';
import type { PageNudges } from '@/network/wire/page';
import { useArrivalNudges } from './useArrivalNudges';

const mockPush = jest.fn();
jest.mock('@/navigation/navigationService', () => ({ push: () => mockPush() as void }));
jest.mock('@/serverPages/actions/useActionHandler', () => ({ useActionHandler: () => ({}) }));

const Tab = createBottomTabNavigator<ParamListBase>();
const navigation = createNavigationContainerRef<ParamListBase>();

function Home({ route }: { route: { params?: object } }) {
  useArrivalNudges(route.params as Parameters<typeof useArrivalNudges>[0]);
  return null;
}

const sheet: PageNudges = { BOTTOMSHEET: { pageResponse: { slots: [] } } };
const sound: PageNudges = { AUDIO: { resource: 'NPCI_TRANSACTION_AUDIO_SUCCESS' } };
const review: PageNudges = { INAPPREVIEW: {} };

beforeEach(async () => {
  jest.useFakeTimers();
  mockPush.mockClear();
  await phone.reset();
});
afterEach(() => jest.useRealTimers());

const open = (initialParams: object) =>
  render(
    <NavigationContainer ref={navigation}>
      <Tab.Navigator>
        <Tab.Screen name="home" component={Home} initialParams={initialParams} />
        <Tab.Screen name="other">{() => null}</Tab.Screen>
      </Tab.Navigator>
    </NavigationContainer>,
  );

test.each<[string, PageNudges, () => unknown[]]>([
  ['sheet opens', sheet, () => mockPush.mock.calls],
  ['sound plays', sound, () => phone.calls('SoundPlayer', 'play')],
  ['review is asked for', review, () => phone.calls('InAppReviewModule', 'triggerInAppReview')],
])('the same %s once for each visit', async (_, given, calls) => {
  const newAnswer = (pageKey = 0) => ({ nudges: structuredClone(given), pageKey });
  await open(newAnswer());
  const callsAfterAnswer = async (pageKey?: number) => {
    await act(async () => navigation.setParams(newAnswer(pageKey)));
    await act(() => jest.advanceTimersByTimeAsync(600));
    return calls().length;
  };
  // The second answer replaces the first one before the sheet of the first has opened.
  expect([await callsAfterAnswer(), await callsAfterAnswer()]).toEqual([1, 1]);
  await act(async () => navigation.navigate('other'));
  await act(async () => navigation.navigate('home'));
  expect([await callsAfterAnswer(), await callsAfterAnswer()]).toEqual([2, 2]);
  const another = 1;
  expect([await callsAfterAnswer(another), await callsAfterAnswer(another)]).toEqual([3, 3]);
});

test('a sheet doesn’t open over the next page, but waits until the user comes back', async () => {
  await open({ nudges: sheet, pageKey: 0 });
  const sheetsAfter = async (place: string) => {
    await act(async () => navigation.navigate(place));
    await act(() => jest.advanceTimersByTimeAsync(600));
    return mockPush.mock.calls.length;
  };
  expect([await sheetsAfter('other'), await sheetsAfter('home')]).toEqual([0, 1]);
  expect([await sheetsAfter('other'), await sheetsAfter('home')]).toEqual([1, 1]);
});

test('a sheet that has waited for the user doesn’t open again with the next answer', async () => {
  const newAnswer = () => ({ nudges: structuredClone(sheet), pageKey: 0 });
  await open(newAnswer());
  for (const place of ['other', 'home']) {
    await act(async () => navigation.navigate(place));
    await act(() => jest.advanceTimersByTimeAsync(600));
  }
  await act(async () => navigation.setParams(newAnswer()));
  await act(() => jest.advanceTimersByTimeAsync(600));
  expect(mockPush).toHaveBeenCalledTimes(1);
});
