import { act, screen, userEvent, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { goBack, push, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageData, PageFetchRequest } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { renderPages } from '@/testing/renderPages';
import { store } from './store';

registerWidgetView('BROKEN', () => {
  throw new Error('This widget cannot be drawn');
});

/** The backend's pages by address. Any other address has a page with only a title. */
let pages: Record<string, PageData | 'FAILS' | 'CANNOT_BE_DRAWN'> = {};
let asked: PageFetchRequest[] = [];
let late: Promise<void> | undefined;

/** The answers for "/late" wait until the returned function is called. */
function holdLateAnswers() {
  const { promise, resolve } = Promise.withResolvers<void>();
  late = promise;
  return () => act(async () => resolve());
}

globalThis.fetch = async (_, init) => {
  const request = JSON.parse(init?.body as string) as PageFetchRequest;
  asked.push(request);
  await new Promise((resolve) => setTimeout(resolve, 10));
  const { pageUri } = request;
  if (pageUri === '/late') {
    await late;
  }
  const page = pages[pageUri] ?? {};
  const pageData = { pageTitle: pageUri, pageTTL: 60_000, hardTTL: 60_000, ...(page as PageData) };
  const widget = page === 'CANNOT_BE_DRAWN' ? { type: 'BROKEN', data: {} } : undefined;
  const body = {
    RESPONSE: { pageData, slots: [{ slotType: 'WIDGET', elementId: 'a', dataId: 'a', widget }] },
  };
  return new Response(JSON.stringify(body), { status: page === 'FAILS' ? 500 : 200 });
};

const open = (url: string, params: Partial<PageRouteParams> = {}) =>
  act(async () => push(Routes.Home, { url, ...params }));
const write = (params: Partial<PageRouteParams>) =>
  act(async () => {
    navigationRef.current?.setParams(params);
  });
const close = () => act(async () => goBack());
const pressBack = () => act(async () => phone.pressBack());
const shown = () => navigationRef.getCurrentRoute()?.params as PageRouteParams | undefined;
const tapBeside = async () => {
  // The button ignores the first taps, because they may belong to those that have opened the sheet.
  await waitFor(() => expect(screen.getByLabelText('Close')).toBeEnabled());
  await userEvent.press(screen.getByLabelText('Close'));
  await act(async () => new Promise((resolve) => setTimeout(resolve, 350)));
};
const sees = (title: string) => waitFor(() => screen.getByText(title));

/** The addresses that were requested since the last call of this function. */
async function requests() {
  await act(async () => new Promise((resolve) => setTimeout(resolve, 30)));
  return asked.splice(0).map(({ pageUri }) => pageUri);
}

beforeEach(async () => {
  pages = {};
  await renderPages();
  await act(async () => resetNavigationStack(Routes.Home, { url: '/start' }));
  await sees('/start');
  await requests();
});

test('the title in the header keeps its size if the phone has large fonts', () => {
  expect(screen.getByText('/start').props).toMatchObject({ allowFontScaling: false });
});

test('a hard refresh happens once each time that a page asks for it', async () => {
  await open('/late', { refreshPage: 'HARD_REFRESH' });
  expect(await requests()).toEqual(['/late']);
  expect(shown()?.refreshPage).toBeUndefined();
  await open('/b');
  await close();
  expect(await requests()).toEqual(['/b']);

  // The second refresh is requested while the first one is running.
  const answerLate = holdLateAnswers();
  await write({ refreshPage: 'HARD_REFRESH' });
  await write({ refreshPage: 'HARD_REFRESH' });
  await answerLate();
  expect(await requests()).toEqual(['/late']);
  await write({ refreshPage: 'HARD_REFRESH' });
  expect(await requests()).toEqual(['/late']);
});

test('a page that is never cached is fetched again only if it has failed', async () => {
  pages = { '/txn/history': 'FAILS' };
  await open('/txn/history');
  expect(await requests()).toEqual(['/txn/history']);
  expect(store.getState().UiContext.pageErrorOrTimeoutState).toMatchObject({
    url: '/txn/history',
    exponentialBackoffFactor: 0,
  });
  pages = {};
  for (const expected of [['/b', '/txn/history'], ['/b']]) {
    await open('/b', { refreshPage: 'HARD_REFRESH' });
    await close();
    expect(await requests()).toEqual(expected);
  }
});

test.each([{}, 'CANNOT_BE_DRAWN'] as const)(
  '"Retry" fetches the page in front, although the page below it has answered since: %j',
  async (answer) => {
    jest.spyOn(console, 'error').mockImplementation();
    const answerLate = holdLateAnswers();
    pages = { '/late': answer, '/bad': 'FAILS' };
    await open('/late', { refreshPage: 'HARD_REFRESH' });
    await open('/bad', { refreshPage: 'HARD_REFRESH' });
    await sees('Something went wrong');
    await answerLate();
    expect(await requests()).toEqual(['/late', '/bad']);
    pages = {};
    await userEvent.press(screen.getByText('Retry'));
    await sees('/bad');
    expect(await requests()).toEqual(['/bad']);
  },
);

test('the back key runs the action of the page or closes it, and on the last page asks about leaving the app', async () => {
  pages = {
    '/asks': { hardwareBackAction: { type: 'NAVIGATION', url: '/sure', params: {}, tracking: {} } },
  };
  await open('/asks');
  await sees('/asks');
  await pressBack();
  await sees('/sure');
  await pressBack();
  expect(shown()?.url).toBe('/asks');

  await open('/sheet', { screenType: 'BottomSheet' });
  await pressBack();
  expect(shown()?.url).toBe('/asks');
  await close();
  await open('/locked', { requestParams: { backDisabled: true } });
  await pressBack();
  expect(shown()?.url).toBe('/locked');
  await close();
  await pressBack();
  expect(shown()).toMatchObject({ url: '/errorScreen/exitApp', errorScreenType: 'EXIT_APP' });
});

test('when the user closes the sheet of a nudge, the next page opens in its place', async () => {
  const next = { type: 'NAVIGATION', url: '/next', params: {}, tracking: {} };
  const sheet = { url: 'nudge', canDismissBottomSheet: true, bottomSheetDismissAction: next };
  for (const leave of [tapBeside, pressBack]) {
    await act(async () => push(Routes.Nudge, sheet));
    await leave();
    await sees('/next');
    await close();
    expect(shown()?.url).toBe('/start');
  }
  await act(async () => push(Routes.Nudge, { ...sheet, canDismissBottomSheet: false }));
  await pressBack();
  expect(shown()?.url).toBe('nudge');
});

test('a tab shows its toast only until the user leaves it', async () => {
  await open('/tab?showToast=true&toastType=INFO', { isBottomBar: true });
  expect(await requests()).toEqual(['/tab?showToast=true&toastType=INFO']);
  await open('/b');
  await close();
  expect(shown()?.url).toBe('/tab');
});

test('a payment for another app ends even if its result has no status', async () => {
  await open('/outcome', { intentCloseData: { intentPayData: {} } });
  expect(store.getState().UiContext.snackbar).toMatchObject({
    message: 'Transaction, redirecting to source app in',
    duration: 5000,
  });
  expect(shown()?.intentCloseData).toBeUndefined();
});

describe('a sheet with content from its caller', () => {
  const routes = [
    { url: '/sheet', name: Routes.BottomSheet },
    { url: '/client/filter', name: Routes.FilterBottomSheet },
    { url: '/client/bottomsheet/lowSuccess', name: Routes.ClientBottomSheet },
  ];
  const names = () => navigationRef.getRootState()?.routes.map(({ name }) => name);

  function params(url: string, children: ReactNode): PageRouteParams {
    const content = { visible: true, onClose: goBack, children };
    const requestParams = { requestContext: content, filterBottomSheetProps: content };
    return { url, requestParams };
  }

  test.each(routes)(
    '$name closes after a tap beside it, and with the back key',
    async ({ url, name }) => {
      for (const close of [tapBeside, pressBack]) {
        await act(async () => push(name, params(url, <Text>Plans</Text>)));
        await sees('Plans');
        await close();
        expect(names()).toEqual([Routes.Home]);
      }
    },
  );

  test.each(routes)(
    'while $name closes, the page below decides about the back key',
    async ({ url, name }) => {
      await open('/locked', { requestParams: { backDisabled: true } });
      await act(async () => push(name, params(url, <Text>Plans</Text>)));
      await sees('Plans');
      await act(async () => {
        phone.pressBack();
        phone.pressBack();
      });
      expect(shown()?.url).toBe('/locked');
    },
  );

  test.each(routes)('$name can be closed even if its content fails', async ({ url, name }) => {
    const complaints = jest.spyOn(console, 'error').mockImplementation();
    const Broken = () => {
      throw new Error('no plans');
    };
    await act(async () => push(name, params(url, <Broken />)));
    await tapBeside();
    expect(names()).toEqual([Routes.Home]);
    complaints.mockRestore();
  });

  test.each(routes)(
    '$name stays open on the back key if there is no page below it',
    async ({ url, name }) => {
      await act(async () => resetNavigationStack(name, params(url, <Text>Plans</Text>)));
      await sees('Plans');
      await pressBack();
      const asksToLeave = name === Routes.ClientBottomSheet ? [] : [Routes.ErrorScreen];
      expect(names()).toEqual([name, ...asksToLeave]);
    },
  );
});

test('the filters are hidden while the history is being loaded', async () => {
  const filterBottomSheetProps = { showSyncProgressState: true, children: <Text>Filters</Text> };
  await open('/client/filter', { requestParams: { filterBottomSheetProps } });
  await sees('Hang tight! Updating your transaction history');
  expect(screen.queryByText('Filters')).toBeNull();
  await userEvent.press(screen.getByText('Okay, got it'));
  expect(shown()?.url).toBe('/start');
});

test.each([
  ['/offer?id=1', '/start'],
  ['/txn/pending_requests?id=1', '/txn/pending_requests?id=1'],
])(
  'going back from a page that was opened from the notification %s shows %s',
  async (url, below) => {
    const notification = { url, screenType: 'BottomSheet', isInAppNotification: true };
    await act(async () => push(Routes.InAppNotificationScreen, notification));
    expect(await requests()).toEqual([url]);
    await open('/next');
    expect(shown()).toMatchObject({ url: '/next', isInAppNotification: true });
    await close();
    expect(shown()?.url).toBe(below);
  },
);
