import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { renderHook } from '@testing-library/react-native';
import type { ContextType, PropsWithChildren } from 'react';
import { store } from '@/app/store';
import { phone } from '@/native/simulated/phone';
import type { PageNudges } from '@/network/wire/page';
import { triggerLottieLoader } from '@/platform/ui/UiContextSlice';
import { upcalls } from '@/platform/upcalls/upcalls';
import { resetAuthenticationState, setAuthenticationState } from '@/session/AuthSlice';
import { userSignedOut } from '@/session/session';
import { usePageNudge } from './usePageNudge';

let mockLog: unknown[][] = [];
let mockStart = 0;
const mockNote = (...entry: unknown[]) => void mockLog.push([Date.now() - mockStart, ...entry]);

let mockOpenPages = [{ key: 'result', name: 'home' }];
jest.mock('@/navigation/navigationService', () => ({
  openRoutes: () => mockOpenPages,
  push: (_: string, params: object) => mockNote('sheet', params),
}));
jest.mock('@/serverPages/actions/useActionHandler', () => ({
  useActionHandler: () => ({ handler: (action: object) => mockNote('action', action) }),
}));
upcalls.register('closeIntentWithData', ({ intentPayData, intentClosePageTimeout }) => {
  mockNote('close', intentPayData.Status, intentClosePageTimeout);
  return true;
});

const route = { key: 'a', name: 'home', params: { url: '/status?id=1' } };
const navigation = {
  isFocused: () => false,
  addListener: () => () => {},
} as unknown as ContextType<typeof NavigationContext>;
const wrapper = ({ children }: PropsWithChildren) => (
  <NavigationContext value={navigation}>
    <NavigationRouteContext value={route}>{children}</NavigationRouteContext>
  </NavigationContext>
);

/** Opens a screen that leaves its nudges to the next page. */
async function openScreen() {
  const { result, unmount } = await renderHook(() => usePageNudge({ areForNextPage: true }), {
    wrapper,
  });
  return { handle: result.current.handlePageNudges, close: unmount };
}

beforeEach(async () => {
  await phone.reset();
  jest.useFakeTimers();
  mockLog = [];
  mockStart = Date.now();
});
afterEach(() => jest.useRealTimers());

const action = { type: 'NEXT', params: { id: 1 } };
const pageResponse = { slots: [] };
const sheet = (more: object) => [
  500,
  'sheet',
  { url: expect.any(String) as string, nudgeWidgetData: pageResponse, ...more },
];
const lockedSheet = (appClosesIn: number) => sheet({ canDismissBottomSheet: false, appClosesIn });
const BOTTOMSHEET = { pageResponse, canDismissBottomSheet: true, action };

test.each<[string, unknown, unknown[][]]>([
  [
    'a sheet',
    { BOTTOMSHEET },
    [sheet({ canDismissBottomSheet: true, bottomSheetDismissAction: action }), [500, 'shown']],
  ],
  [
    'the result of a payment for another app',
    { INTENTCLOSE: { pageResponse, closeIntentData: { Status: 'SUCCESS' }, pageTimeout: 0 } },
    [[500, 'close', 'SUCCESS', 0], lockedSheet(0), [500, 'shown']],
  ],
  [
    'the end of a payment for another app, without its result',
    { INTENT_CLOSE_NUDGE: { pageResponse } },
    [[500, 'close', 'FAILURE', 5000], lockedSheet(5000), [500, 'shown']],
  ],
  [
    'a store review and a sheet',
    { INAPPREVIEW: { action }, BOTTOMSHEET: { pageResponse } },
    [
      [100, 'action', { type: 'NEXT', params: { id: 1, reviewState: 'SUCCESS' } }],
      sheet({}),
      [500, 'shown'],
    ],
  ],
  [
    'nothing, if nudges have no data or are of other kinds',
    { BOTTOMSHEET: null, TOAST: null, OVERLAY: {}, NEW: {} },
    [],
  ],
])('the nudges of a page cause: %s', async (_, nudges, expected) => {
  const { handle, close } = await openScreen();
  handle(nudges as PageNudges, () => mockNote('shown'));
  await close();
  await jest.runAllTimersAsync();
  expect(mockLog).toEqual(expected);
});

test('toasts appear and sounds play at once, but unknown sounds are ignored', async () => {
  const { handle } = await openScreen();
  const AUDIO = { resource: 'NPCI_TRANSACTION_AUDIO_SUCCESS' };
  handle({ TOAST: { toastMessage: 'Paid', toastType: 'SUCCESS' }, AUDIO });
  handle({ AUDIO: { resource: 'npci_transaction_audio_success' } });
  expect(store.getState().UiContext.snackbar).toMatchObject({
    message: 'Paid',
    snackbarType: 'SUCCESS',
    duration: 2000,
  });
  expect(phone.calls('SoundPlayer')).toHaveLength(1);
});

test('the sheet of a payment’s result doesn’t open after the user has closed the result', async () => {
  const { handle } = await openScreen();
  const resultPages = mockOpenPages;
  handle({ BOTTOMSHEET });
  mockOpenPages = [{ key: 'other', name: 'home' }];
  await jest.runAllTimersAsync();
  mockOpenPages = resultPages;
  expect(mockLog).toEqual([]);
});

test('a sheet that waits to open is cancelled by the next page on the same screen', async () => {
  const { handle } = await openScreen();
  handle({ BOTTOMSHEET });
  await jest.advanceTimersByTimeAsync(499);
  handle({ INAPPREVIEW: {} });
  await jest.runAllTimersAsync();
  expect(mockLog).toEqual([]);
  expect(phone.calls('InAppReviewModule')).toHaveLength(1);
});

test.each([
  ['the user has signed out', userSignedOut()],
  ['the app asks for its PIN', setAuthenticationState('ROUTED_TO_MPIN')],
])(
  'when %s, nothing opens, but the other app gets the result of its payment',
  async (_, change) => {
    const { handle } = await openScreen();
    phone.delay('InAppReviewModule', 'triggerInAppReview', 100);
    handle({ INAPPREVIEW: { action } });
    await jest.advanceTimersByTimeAsync(150);
    handle({ INAPPREVIEW: { action }, BOTTOMSHEET, INTENTCLOSE: {} });
    store.dispatch(change);
    await jest.runAllTimersAsync();
    store.dispatch(resetAuthenticationState());
    expect(mockLog).toEqual([[650, 'close', 'FAILURE', 5000]]);
    expect(phone.calls('InAppReviewModule')).toHaveLength(1);
  },
);

test.each([
  ['SUCCESS', 'inAppReview_complete'],
  ['CLOSED', 'inAppReview_fail'],
  ['ERROR', 'inAppReview_fail'],
] as const)('a review that ends with %s is reported as %s', async (answer, ck) => {
  phone.modules.InAppReviewModule.change({ answer });
  store.dispatch(triggerLottieLoader({}));
  const { handle } = await openScreen();
  handle({ INAPPREVIEW: { action } });
  await jest.runAllTimersAsync();
  expect(phone.events).toMatchObject(
    ['inAppReview_functional', 'inAppReview_functional'].map((name) => ({
      name,
      attributes: { ck, pn: '/status?id=1' },
    })),
  );
  expect(store.getState().UiContext.lottieLoader).toBeUndefined();
  expect(mockLog).toEqual([[100, 'action', { ...action, params: { id: 1, reviewState: answer } }]]);
});

test('a phone without the store’s review prompt skips the review', async () => {
  phone.remove('InAppReviewModule');
  const { handle } = await openScreen();
  handle({ INAPPREVIEW: { action } });
  await jest.runAllTimersAsync();
  expect([mockLog, phone.events]).toEqual([[], []]);
});
