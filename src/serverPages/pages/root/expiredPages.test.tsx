import { useIsFocused } from '@react-navigation/native';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { TextInput } from 'react-native';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import { navigationRef } from '@/navigation/navigationRef';
import { goBack, push, resetNavigationStack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import type { PageData, PageFetchRequest, PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { WidgetProps } from '@/network/wire/widget';
import { updateInternetConnection } from '@/platform/device/DeviceInfoSlice';
import { renderPages } from '@/testing/renderPages';
import { registerWidgetView } from '../widgetViews';

jest.mock('@gorhom/bottom-sheet', () => ({
  __esModule: true,
  ...jest.requireActual('@gorhom/bottom-sheet/mock'),
}));

registerWidgetView('TEST_FIELD', ({ widgetData }: WidgetProps<{ label: string }>) => (
  <TextInput aria-label={widgetData.label} editable={useIsFocused()} />
));

/**
 * The server's answer for each page. After `holdAnswers`, answers wait until `release` is called.
 */
let answers: Record<string, () => PageResponse | 'FAILS'> = {};
let asked: string[] = [];
let held: Promise<void> | undefined;
let release = () => {};
let version = 0;

globalThis.fetch = async (_, init) => {
  const { pageUri } = JSON.parse(init?.body as string) as PageFetchRequest;
  asked.push(pageUri);
  await held;
  const RESPONSE = answers[pageUri]?.() ?? { slots: [{ elementId: 'a' }] };
  return RESPONSE === 'FAILS'
    ? new Response('{}', { status: 500 })
    : new Response(JSON.stringify({ RESPONSE }));
};

function holdAnswers() {
  held = new Promise((resolve) => {
    release = resolve;
  });
}

/**
 * A page that expires at once, because it has no lifetimes. Its field is different in each answer.
 */
function pageWithField(pageData: PageData = {}): PageResponse {
  const dataId = newVersion();
  const widget = { type: 'TEST_FIELD', data: { label: `Field ${dataId}` } };
  return { pageData, slots: [{ slotType: 'WIDGET', elementId: 'field', dataId, widget }] };
}

function newVersion(): string {
  version += 1;
  return String(version);
}

const pass = (time: number) =>
  act(async () => {
    await new Promise((resolve) => setTimeout(resolve, time));
  });
const connect = (isOnline: boolean) =>
  act(async () => store.dispatch(updateInternetConnection(isOnline)));
const open = async (url: string, params: Partial<PageRouteParams> = {}) => {
  await act(async () => push(Routes.Home, { url, ...params }));
  await pass(30);
};
const close = async () => {
  await act(async () => goBack());
  await pass(30);
};
const field = () => screen.queryByLabelText(/^Field/);
const hiddenField = () => screen.queryByLabelText(/^Field/, { includeHiddenElements: true });
const isLoaderUp = () => store.getState().UiContext.lottieLoader !== undefined;

beforeEach(async () => {
  await phone.reset();
  answers = {};
  held = undefined;
  store.dispatch(updateInternetConnection(true));
  await renderPages();
  await act(async () => resetNavigationStack(Routes.Home, { url: '/start' }));
  await pass(30);
  asked = [];
});

const pageType = (type: string): PageData => ({ layoutParams: { pageType: type } }) as PageData;
const tabs: PageResponse = {
  slots: [
    {
      widget: {
        type: 'TABS',
        data: { renderableComponents: [{ action: { type: 'NAVIGATION', url: '/tab' } }] },
      },
    },
  ],
};

test.each<[string, Partial<PageRouteParams>, () => PageResponse]>([
  ['a plain page', {}, pageWithField],
  ['a home page', {}, () => pageWithField(pageType('ANIMATED_MULTI_WIDGET_PAGE'))],
  ['a split page', {}, () => pageWithField(pageType('SPLIT_BOTTOM_SHEET_VIEW'))],
  ['a sheet', { screenType: 'BottomSheet' }, pageWithField],
  ['a page of tabs', { screenType: 'TabView' }, () => tabs],
])('%s that has expired keeps the user’s input', async (name, params, answer) => {
  const url = `/${name}`;
  answers = { [url]: answer, '/tab': pageWithField };
  await open(url, params);
  await waitFor(() => expect(field()).toBeTruthy());
  const input = field();
  const latest = () => `Field ${version}`;

  // While only the connection changes, the page stays usable.
  await connect(false);
  expect(field()).toBe(input);
  holdAnswers();
  await connect(true);
  await pass(30);
  expect(field()).toBe(input);
  expect(isLoaderUp()).toBe(false);
  await act(async () => release());
  await waitFor(() => expect(input).toHaveProp('aria-label', latest()));
  expect(field()).toBe(input);

  await open('/next');
  holdAnswers();
  await close();
  expect(field()).toBeNull();
  expect(hiddenField()).toBe(input);
  expect(isLoaderUp()).toBe(params.screenType !== 'BottomSheet');
  await act(async () => release());
  await waitFor(() => expect(field()).toBe(input));
  await waitFor(() => expect(input).toHaveProp('aria-label', latest()));
  expect(isLoaderUp()).toBe(false);
});

test('after going back, an expired search still has its text, and a page of tabs its selected tab', async () => {
  const widget = { type: 'SEARCH_WIDGET', data: { searchBar: {} } };
  const twoTabs = { renderableComponents: [{}, {}] };
  answers = {
    '/search': () => ({ slots: [{ dataId: newVersion(), widget }] }),
    '/tabs': () => ({ slots: [{ dataId: newVersion(), widget: { type: 'TABS', data: twoTabs } }] }),
  };
  await open('/search', { screenType: 'Search' });
  await fireEvent.changeText(await screen.findByPlaceholderText('Search'), 'City');
  await open('/tabs', { screenType: 'TabView' });
  await fireEvent.press(await screen.findByRole('tab', { name: 'Tab 2' }));
  await open('/next');
  await close();
  expect(screen.getByRole('tab', { selected: true })).toHaveTextContent('Tab 2');
  await close();
  expect(screen.getByPlaceholderText('Search')).toHaveProp('value', 'City');
  expect(asked).toEqual(['/search', '/tabs', '/next', '/tabs', '/search']);
});

test.each([
  ['page', {}],
  ['sheet', { screenType: 'BottomSheet' }],
])(
  'an expired %s stays in use when its fetch fails, and is hidden after going back to it',
  async (_, params) => {
    answers = { '/a': () => pageWithField({ pageTitle: 'Fields' }) };
    const hasTitle = () => Boolean(screen.queryByText('Fields'));
    const isTitled = !('screenType' in params);
    await open('/a', params);
    await waitFor(() => expect(field()).toBeTruthy());
    const input = field();
    await open('/next');
    await connect(false);
    await close();
    await screen.findByText(/internet/i);
    expect(field()).toBeNull();
    // The hidden page isn't focused. Otherwise its camera, for example, would start.
    expect(hiddenField()).toHaveProp('editable', false);
    await connect(true);
    await waitFor(() => expect(field()).toBe(input));
    expect(input).toHaveProp('editable', true);
    expect(hasTitle()).toBe(isTitled);

    await connect(false);
    const { '/a': answer } = answers;
    answers = { '/a': () => 'FAILS' };
    asked = [];
    await connect(true);
    await pass(30);
    expect(asked).toEqual(['/a']);
    expect(field()).toBe(input);

    await open('/next');
    await close();
    await screen.findByText('Something went wrong');
    expect(field()).toBeNull();
    expect(hasTitle()).toBe(false);
    answers = { '/a': answer! };
    await fireEvent.press(screen.getByText('Retry'));
    await waitFor(() => expect(field()).toBe(input));
    expect(hasTitle()).toBe(isTitled);
  },
);

test('an expired page that is pulled down stays in use, even if its fetch fails', async () => {
  const pageMeta = { refreshPage: true };
  answers = { '/a': () => ({ ...pageWithField(), pageMeta }) };
  await open('/a');
  await waitFor(() => expect(field()).toBeTruthy());
  const input = field();
  answers = { '/a': () => 'FAILS' };
  asked = [];
  const list = screen.root?.queryAll(({ props }) => props.refreshControl).at(-1);
  await act(async () => list?.props.refreshControl.props.onRefresh());
  await pass(30);
  expect(asked).toEqual(['/a']);
  expect(field()).toBe(input);
});

const sheetOf = (title: string) => {
  const pageResponse = pageWithField({ pageTitle: title });
  pageResponse.slots![0]!.widget!.data = { label: title };
  return pageWithField({
    pageNudges: { BOTTOMSHEET: { pageResponse, canDismissBottomSheet: true } },
  });
};
const isSheetOpen = () => navigationRef.getCurrentRoute()?.name === Routes.Nudge;

test('a page whose answer comes late opens its sheet when the user is back on it', async () => {
  answers = { '/a': () => sheetOf('News') };
  holdAnswers();
  await open('/a');
  await open('/next');
  await act(async () => release());
  await pass(600);
  expect(isSheetOpen()).toBe(false);
  await close();
  await waitFor(() => expect(isSheetOpen()).toBe(true));
  await close();
  await pass(600);
  expect(isSheetOpen()).toBe(false);
});

test('a page opens the same sheet once for each visit, but a different sheet at once', async () => {
  answers = { '/a': () => sheetOf('News') };
  for (const _visit of ['first', 'second']) {
    await open('/a');
    await waitFor(() => expect(isSheetOpen()).toBe(true));
    await close();
    await pass(600);
    expect(isSheetOpen()).toBe(false);
    await close();
  }
  await open('/a');
  await waitFor(() => expect(isSheetOpen()).toBe(true));
  answers = { '/a': () => sheetOf('Other news') };
  await close();
  await waitFor(() => expect(isSheetOpen()).toBe(true));
});
