/*
 * Raises push messages on the simulated phone while the launched app is in front, and checks where
 * they end up: as a page over the tab, a refresh, a notification or a message for the support
 * chat. `receive` delivers a message and lets the app settle, and `receiveMeanwhile` builds on it
 * to change the user or the page while the app still waits for the phone. The outcome is read from
 * the open pages, the requests in `asked` and the calls that the phone has logged.
 */
import { act } from '@testing-library/react-native';
import { store } from '@/app/store';
import { MESSAGE_EVENT, type PushMessage } from '@/native/contracts/push';
import { phone } from '@/native/simulated/phone';
import { push } from '@/navigation/navigationService';
import { signedOutSession, updateSession, userSignedOut } from '@/session/session';
import { allowPhoneAccess, asked, launchApp, openPages, settle } from '@/testing/launchApp';

const url = '/txn/pending_requests';
const request: PushMessage = {
  notification: { title: 'Ravi', body: 'asks', android: { channelId: 'requests' } },
  data: { url },
};

let close: () => Promise<void>;
beforeEach(async () => {
  await phone.reset();
  allowPhoneAccess(true);
  close = await launchApp('ACTIVE');
});
afterEach(() => close());

async function receive(message: PushMessage) {
  // Earlier requests would otherwise count for this message. An imported name can't be reassigned,
  // so the shared array is emptied in place.
  asked.length = 0;
  await act(async () => phone.raise('FirebaseMessaging', MESSAGE_EVENT, message));
  await settle();
}

const shown = () => phone.calls('LocalNotifications', 'show').map(({ args }) => args[0]);
const fetches = () => asked.filter((path) => path.endsWith('/page/fetch')).length;

test('a request for money opens over the page, and is refreshed when it comes again', async () => {
  // The first message opens the page with one fetch. The second finds it in front, so
  // `whereToShow` gives RELOAD: no page is added, and there is one new fetch.
  for (let time = 1; time <= 2; time += 1) {
    await receive({ data: { url: `http://localhost:3001${url}` } });
    expect(openPages()).toEqual(['bottomTab', url]);
    expect(fetches()).toBe(1);
  }
  expect(shown()).toEqual([]);
});

test('a message for the tab in front refreshes the tab', async () => {
  await receive({ data: { url: '/homepage' } });
  expect([openPages(), fetches()]).toEqual([['bottomTab'], 1]);
});

test('other messages become notifications, and one without a text shows nothing', async () => {
  await receive({ ...request, data: { url: '/demo/two' } });
  await receive({ data: { url: '/demo/two' } });
  expect(openPages()).toEqual(['bottomTab']);
  expect(shown()).toEqual([
    { title: 'Ravi', body: 'asks', channelId: 'requests', data: { url: '/demo/two' } },
  ]);
});

test('the support chat gets its own messages', async () => {
  phone.answer('FreshchatSdk', 'isFreshchatNotification', true);
  await receive(request);
  expect(phone.calls('FreshchatSdk', 'handlePushNotification')).toHaveLength(1);
  expect(openPages()).toEqual(['bottomTab']);
  expect(phone.events).toContainEqual(
    expect.objectContaining({ service: 'MoEngage', type: 'push', attributes: request.data }),
  );

  // A failed question counts as a no, so the message goes on to the app and opens its page.
  phone.reject('FreshchatSdk', 'isFreshchatNotification', new Error('no chat'));
  await receive(request);
  expect(openPages()).toEqual(['bottomTab', url]);
});

/**
 * Receives a message, and runs `happen` while the app waits for an answer of the phone about it.
 */
async function receiveMeanwhile(happen: () => unknown, isForChat = false) {
  let answer: (is: boolean) => void = () => undefined;
  const late = new Promise<boolean>((resolve) => (answer = resolve));
  if (isForChat) {
    phone.answer('FreshchatSdk', 'isFreshchatNotification', late);
  } else {
    // The late answer is `isForChat` itself, so false means here that no scanner is open.
    phone.answer('QRScannerModule', 'isQRScannerVisible', late);
  }
  await receive(request);
  await act(async () => {
    await happen();
    answer(isForChat);
  });
  await settle();
}

/**
 * This changes only the session, while `forgetUser` signs the user out. `watchUser` checks for
 * both.
 */
const endSession = () => store.dispatch(updateSession(signedOutSession));
const forgetUser = () => store.dispatch(userSignedOut());

test.each<[string, () => unknown, boolean]>([
  ['the session of its user has ended', endSession, false],
  ['its user has signed out', forgetUser, false],
  ['its user has signed out and it is for the chat', forgetUser, true],
])('a message is not shown if %s', async (_, leave, isForChat) => {
  await receiveMeanwhile(leave, isForChat);
  expect(openPages()).not.toContain(url);
  expect(shown()).toEqual([]);
  expect(phone.calls('FreshchatSdk', 'handlePushNotification')).toEqual([]);
});

test('a message does not interrupt a payment that has begun since it arrived', async () => {
  // On arrival, only the tab was open, which would have meant a sheet. The payment page turns that
  // into a notification.
  await receiveMeanwhile(() => push('AmountInputV2', { url: '/txn/amt/v3' }));
  expect(openPages()).toEqual(['bottomTab', '/txn/amt/v3']);
  expect(shown()).toHaveLength(1);
});
