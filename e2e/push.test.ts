/*
 * Checks what messages from the server do to the app: they open requests for money, show
 * notifications, and must not reach a user who has left the phone. The tests use a simulated phone
 * at window.phone and a backend that they steer through control. No real push service is involved:
 * send asks the backend for a message and hands it to the phone itself. That works once register
 * has seen the backend link the phone to the user, so register comes before send in each test.
 */
import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import type { PushKind } from '../backend/pushes.ts';
import { expect, test } from './fixtures.ts';
import {
  answerTo,
  ASHA,
  fetchesOf,
  KABIR,
  openProfile,
  pressBack,
  sees,
  tap,
  untilDrawn,
} from './page.ts';
import { payButton, pressPay, submitPin } from './paying.ts';

const REQUEST = 'Ravi Menon asks for ₹250';

/** Signs in on the login page, and waits until the phone is registered for the user's messages. */
async function register(page: Page, control: BackendControl, mobileNumber: string, name: string) {
  await tap(page, `Continue as ${mobileNumber}`);
  await sees(page, `Hello, ${name}`);
  // The list must hold this number and no other. When a second user signs in on the same phone,
  // the wait therefore lasts until the first one is no longer an owner.
  await expect.poll(async () => Object.values(await control.phoneOwners())).toEqual([mobileNumber]);
}

/** Sends a message to the phone. Returns false if the phone isn't registered for that user. */
async function send(page: Page, control: BackendControl, to: string, kind: PushKind) {
  // The token is read anew for each message, so that it is the one that the phone has now.
  const token = await page.evaluate(() => window.phone.modules.FirebaseMessaging.state.token);
  const message = await control.push({ to, token, kind, url: '/demo/two' });
  // Without a message there is nothing to deliver, and the phone isn't touched.
  if (message) {
    await page.evaluate((arrived) => window.phone.receivePush(arrived), message);
  }
  return message !== null;
}

const notifications = (page: Page) =>
  page.evaluate(() =>
    window.phone.modules.LocalNotifications.state.shown.map(({ title }) => title),
  );

test('a request for money opens over home once, and is gone after it was declined', async ({
  page,
  control,
}) => {
  await page.goto('/app/');
  await register(page, control, ASHA, 'Asha');
  for (const times of [1, 2]) {
    // The wait starts before the message is sent, because a quick answer could otherwise arrive
    // unnoticed.
    const answer = answerTo(page, '/txn/pending_requests');
    await send(page, control, ASHA, 'Asks for money');
    await answer;
    await sees(page, REQUEST);
    // The count is 1 after the first message and 2 after the second, so each message makes the app
    // ask exactly once, and signing in adds nothing.
    expect(await fetchesOf(control, '/txn/pending_requests')).toBe(times);
  }
  // A second copy of the request might be drawn a moment later. Without this wait, the count of 1
  // could be confirmed too early.
  await untilDrawn(page);
  await expect(page.getByText(REQUEST)).toHaveCount(1);
  await tap(page, 'Decline');
  await expect(page.getByText(REQUEST)).toBeHidden();
  await openProfile(page);
  await sees(page, 'Nobody is asking you for money');
});

test('a request for money that was paid from its notification is gone from home', async ({
  page,
  control,
}) => {
  // This happens before the app is opened, so that the request is already waiting when home
  // appears. The result isn't needed here.
  await control.push({ to: ASHA, token: '', kind: 'Asks for money' });
  await page.goto('/app/');
  await register(page, control, ASHA, 'Asha');
  await sees(page, REQUEST);
  await send(page, control, ASHA, 'Asks for money');
  await expect.poll(() => fetchesOf(control, '/txn/pending_requests')).toBe(1);
  // The home page has the same button. While the sheet is open, only its own is found by role.
  await page.getByRole('button', { name: 'Pay', exact: true }).click();
  await sees(page, 'Concert tickets');
  await pressPay(page);
  await submitPin(page);
  await sees(page, 'Paid to');
  // Amounts are in paise, so 250_00 is ₹250. The array has to match in length too, which rules out
  // a second payment.
  expect((await control.ledger()).movements).toMatchObject([{ to: 'ravi@kavora', amount: 250_00 }]);
  await pressBack(page);
  await sees(page, 'Hello, Asha');
  await expect(page.getByText(REQUEST)).toHaveCount(0);
});

test('a request that was declined from its notification can’t be paid on a page that is still open', async ({
  page,
  control,
}) => {
  await control.push({ to: ASHA, token: '', kind: 'Asks for money' });
  await page.goto('/app/');
  await register(page, control, ASHA, 'Asha');
  await tap(page, 'Pay');
  await expect(payButton(page)).toBeVisible();
  await send(page, control, ASHA, 'Asks for money');
  await expect.poll(() => notifications(page)).toEqual([REQUEST]);
  // The poll above has already seen one notification, so the first entry exists.
  await page.evaluate(() => {
    const [notification] = window.phone.modules.LocalNotifications.state.shown;
    window.phone.openNotification(notification!);
  });
  // The home page below has the same button.
  await page.getByRole('button', { name: 'Decline' }).click();
  await sees(page, 'Requests for money show up here');
  // The back key uncovers the payment page that was opened before the request was declined. It
  // still offers to pay, so the refusal has to come from the server, and the ledger must stay
  // empty.
  await pressBack(page);
  await pressPay(page);
  await sees(page, 'This is not due any more. No money was taken');
  expect((await control.ledger()).movements).toEqual([]);
});

for (const way of ['signs out', 'is signed out by the server']) {
  test(`a user who ${way} leaves no notifications to the next one`, async ({ page, control }) => {
    await page.goto('/app/');
    await register(page, control, ASHA, 'Asha');
    await send(page, control, ASHA, 'A page');
    await expect.poll(() => notifications(page)).toEqual(['Something new']);
    if (way === 'signs out') {
      await openProfile(page);
      await tap(page, 'Log out');
    } else {
      // The rule applies once: the request made by opening the profile gets the 401, and the next
      // user's sign-in isn't refused as well.
      await control.addRule({ status: 401, times: 1 });
      await openProfile(page);
    }
    await register(page, control, KABIR, 'Kabir');
    // There is no polling here: the old notification has to be gone by the time the next user is
    // registered.
    expect(await notifications(page)).toEqual([]);
    expect(await send(page, control, ASHA, 'A page')).toBe(false);
    // This delivery shows that the phone still gets messages, so the refusal above was due to the
    // user and not to a broken registration.
    expect(await send(page, control, KABIR, 'A page')).toBe(true);
    await expect.poll(() => notifications(page)).toEqual(['Something new']);
  });
}
