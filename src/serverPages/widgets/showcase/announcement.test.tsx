import { act, fireEvent, screen } from '@testing-library/react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { goBack, push, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageFetchRequest } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { TimerValue } from '@/network/wire/showcase';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { renderPages } from '@/testing/renderPages';
import { countdownLabel } from './ProductAnnouncementWidget';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

test.each([
  [undefined, 'Ends in 00'],
  [-SECOND, 'Ends in 00'],
  [0, 'Ends in 00'],
  [20 * SECOND, 'Ends in  00m : 20s'],
  [61 * SECOND, 'Ends in  01m : 01s'],
  [3 * HOUR, '  03h : 00m : 00s'],
  [DAY + 5 * MINUTE, 'Ends in01 d :  00 h :  05m '],
  [2 * DAY + 3 * HOUR, '02 d :  03h : 00m '],
])('with %p ms left the countdown says "%s"', (left, label) => {
  expect(countdownLabel(left)).toBe(label);
});

/** Each test uses another page, because the app keeps copies of pages. */
let page = '';
let timerValue: () => TimerValue;
let asked: string[] = [];

globalThis.fetch = async (_, init) => {
  const { pageUri = '' } = JSON.parse(init?.body as string) as Partial<PageFetchRequest>;
  asked.push(pageUri);
  const announcement = { value: { title: 'Sale', timerValue: timerValue() } };
  const widget = { type: 'PRODUCT_ANNOUNCEMENT', data: { announcement } };
  const slot = { elementId: 'a', slotType: 'WIDGET', dataId: String(Date.now()), widget };
  const pageData = { pageTitle: pageUri, pageTTL: DAY, hardTTL: DAY };
  const tabs = ['/front', page].map((url) => ({ action: { type: 'NAVIGATION', url } }));
  const tabStrip = { widget: { type: 'TABS', data: { renderableComponents: tabs } } };
  const slots = pageUri === page ? [slot] : [pageUri.startsWith('/tabs') ? tabStrip : {}];
  const body = { RESPONSE: { pageData, slots } };
  return new Response(JSON.stringify(body));
};

const requests = () => asked.splice(0);
const label = () => screen.getByText(/^Ends in/).props.children as string;
const moveTo = (place: 'active' | 'background') =>
  act(async () => phone.modules.AppStateMonitor.change({ place }));

async function pass(seconds: number) {
  for (let second = 0; second < seconds; second += 1) {
    await act(async () => {
      await jest.advanceTimersByTimeAsync(SECOND);
      await new Promise(setImmediate);
    });
  }
}

async function open(
  url: string,
  timer: () => TimerValue,
  screenOf: Pick<PageRouteParams, 'url' | 'screenType'> = { url },
) {
  page = url;
  timerValue = timer;
  await renderPages();
  await act(async () => resetNavigationStack(Routes.Home, screenOf));
  await pass(1);
  asked = asked.filter((pageUri) => pageUri === url);
}

beforeEach(() => {
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'queueMicrotask', 'nextTick'] });
});
afterEach(() => jest.useRealTimers());

const twentySeconds = () => ({ endTime: Date.now() + 20 * SECOND, timeRemaining: 20 * SECOND });

test('when the time is up, the page is fetched once and the new countdown starts', async () => {
  await open('/sale', twentySeconds);
  await pass(14);
  expect(label()).toMatch(/00m : 0[4-6]s/);
  expect(requests()).toEqual(['/sale']);
  await pass(8);
  expect(requests()).toEqual(['/sale']);
  expect(label()).toMatch(/00m : (1[6-9]|20)s/);
});

test('a page that was covered when the time was up is fetched when it comes to the front', async () => {
  await open('/covered', twentySeconds);
  await act(async () => push(Routes.Home, { url: '/next' }));
  await pass(30);
  await moveTo('background');
  await moveTo('active');
  await pass(1);
  expect(requests()).toEqual(['/covered', '/next']);
  await act(async () => goBack());
  await pass(2);
  expect(requests()).toEqual(['/covered']);
});

test.each<[string, number, () => TimerValue]>([
  ['had ended before the server answered', 1, () => ({ endTime: Date.now(), timeRemaining: -1 })],
  [
    'still has the end time that its page was fetched for',
    2,
    () => ({ endTime: 7, timeRemaining: SECOND }),
  ],
])('the page of a sale that %s is not fetched again', async (name, times, timer) => {
  await open(`/${name}`, timer);
  await pass(8);
  expect(requests()).toHaveLength(times);
  expect(label()).toBe('Ends in 00');
});

test('for a sale on a tab, the page of that tab is fetched once the tab is in front', async () => {
  const endTime = Date.now() + 5 * SECOND;
  const timer = () => ({ endTime, timeRemaining: endTime - Date.now() });
  await open('/aside', timer, { url: '/tabs', screenType: 'TabView' });
  requests();
  await pass(10);
  expect(requests()).toEqual([]);
  await fireEvent.press(screen.getByRole('tab', { name: 'Tab 2' }));
  await pass(5);
  expect(requests()).toEqual(['/aside']);
});

test('the countdown on a tab is right again after the app was in the background', async () => {
  const endTime = Date.now() + MINUTE;
  const timer = () => ({ endTime, timeRemaining: endTime - Date.now() });
  await open('/kept', timer, { url: '/tabs/kept', screenType: 'TabView' });
  await fireEvent.press(screen.getByRole('tab', { name: 'Tab 2' }));
  await pass(2);
  await moveTo('background');
  await pass(30);
  await moveTo('active');
  await pass(2);
  expect(label()).toMatch(/00m : 2[3-6]s/);
});

test('a page that is closed before it could be fetched is fetched when it opens again', async () => {
  const endTime = Date.now() + 5 * SECOND;
  await open('/closed', () => ({ endTime, timeRemaining: 5 * SECOND }));
  await act(async () => push(Routes.Home, { url: '/next' }));
  await pass(6);
  await act(async () => resetNavigationStack(Routes.Home, { url: '/next' }));
  await pass(1);
  requests();
  await act(async () => push(Routes.Home, { url: '/closed' }));
  await pass(3);
  expect(requests()).toEqual(['/closed']);
});

test('without a remaining time, the page is only fetched when the user returns and is online', async () => {
  await open('/timeless', () => ({ endTime: 5 }));
  await pass(3);
  expect(requests()).toEqual(['/timeless']);
  await act(async () => store.dispatch(updateInternetConnection(false)));
  await moveTo('background');
  await moveTo('active');
  expect(label()).toBe('Ends in 00');
  expect(requests()).toEqual([]);
  await act(async () => store.dispatch(updateInternetConnection(true)));
  await pass(1);
  expect(requests()).toEqual(['/timeless']);
  await moveTo('background');
  await moveTo('active');
  await pass(1);
  expect(requests()).toEqual(['/timeless']);
});
