/*
 * Runs the whole app on a simulated phone and follows a payment that another app asks for through
 * a link. The launch helper starts the app and then puts its own fetch in front, which answers the
 * first action and the amount page and notes both requests in a shared list. A test then raises
 * the link, presses keys, and compares the open pages, the noted requests and the results reported
 * to the other app. Launching has to come first in each test, because it resets the phone and the
 * shared variables.
 */
import { act, screen, userEvent } from '@testing-library/react-native';
import { APP_LINK_EVENT } from '@/native/contracts/appEntries';
import { phone } from '@/native/simulated/phone';
import { push } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { pageAfterDecline } from '@/network/routing/endOfPayment';
import type { ActionRequestContext } from '@/network/wire/actionCall';
import type { ActionResponse } from '@/network/wire/answer';
import type { PageFetchRequest, PageResponse } from '@/network/wire/page';
import { allowPhoneAccess, launchApp, openPages, settle } from '@/testing/launchApp';
import { IntentPayUtil } from '../IntentPayUtil';

const uri = 'upi://pay?pa=shop@kavora&pn=SHOP';
const url = '/txn/amt?pa=shop@kavora';
const requestContext = { mode: 'INTENT' };

const toAmount: ActionResponse = {
  actionSuccess: true,
  actionResponseContext: {
    type: 'DEFAULT_ACTION_RESPONSE',
    action: { type: 'NAVIGATION', url, params: { requestContext } },
  },
};
const page = (text: string): PageResponse => ({
  slots: [
    { elementId: 'a', dataId: text, widget: { header: { value: { titleValue: { text } } } } },
  ],
});

/** The calls that the amount page has made. */
let asked: unknown[] = [];
/** The server answers the first action once this has settled. */
let whenAnswered = Promise.resolve();
let close: () => Promise<void>;

/**
 * Starts the app. The server answers the first action of a payment with `answer`, or fails without.
 */
async function launch(answer: ActionResponse | undefined) {
  await phone.reset();
  allowPhoneAccess(true);
  phone.modules.FirebaseRemoteConfig.change({
    overrides: { is_optimized_payment_flow_enabled: 'false' },
  });
  close = await launchApp('ACTIVE');
  // The list and the promise outlive a test, so both start afresh here. A test that wants to delay
  // the answer must set its promise after launching.
  asked = [];
  whenAnswered = Promise.resolve();
  // This is the fetch in place once the app has started. Requests other than the two handled below
  // still go to it.
  const answerOthers = globalThis.fetch;
  globalThis.fetch = async (input, init) => {
    const body = JSON.parse((init?.body as string | undefined) ?? '{}') as Partial<
      PageFetchRequest & ActionRequestContext
    >;
    const call = body.actionRequestContext;
    // The request is noted before the wait, so it counts even while a test holds back the answer.
    if (call?.type === 'KVUPI__INTENT_PAY') {
      asked.push([call.type, call.intentPayUrl]);
      await whenAnswered;
      return answer ? Response.json({ RESPONSE: answer }) : new Response('', { status: 500 });
    }
    if (body.pageUri?.startsWith('/txn/amt')) {
      asked.push([body.pageUri, body.requestContext]);
      return Response.json({ RESPONSE: page('The shop') });
    }
    return answerOthers(input, init);
  };
}
afterEach(() => close());

/**
 * The result of the change is dropped, and settling afterwards lets the work that it set off
 * finish before a test looks at the pages.
 */
async function enter(change: () => unknown) {
  await act(async () => void change());
  await settle();
}
const askForPayment = (payment = uri) =>
  enter(() => phone.raise('AppLinks', APP_LINK_EVENT, { url: payment }));
const pressBack = () => enter(() => phone.pressBack());
const closes = () =>
  phone.calls('UPIPayHandlerModule').map(({ args }) => args as [{ Status: string }, number]);

test('the server’s page of a payment for another app is fetched once and asks before it closes', async () => {
  await launch(toAmount);
  await askForPayment();
  // Comparing the whole list checks the order too, and that neither request was made twice.
  expect(asked).toEqual([
    ['KVUPI__INTENT_PAY', uri],
    [url, requestContext],
  ]);
  expect(screen.getByText('The shop')).toBeTruthy();
  expect(openPages()).toEqual(['/txn/amt']);
  // A failure has been reported while the page is still open, with 300_000 beside it. The payment
  // that can't begin reports its failure with 0 instead.
  expect(closes()).toEqual([[{ Status: 'FAILURE', intentUpiUri: uri }, 300_000]]);

  // With a page on top, the first back press closes just that page. The second one reaches the
  // payment and brings up the question, which then stays through another back press and the "Back"
  // button.
  await enter(() => push(Routes.Home, { url: '/demo/one' }));
  await pressBack();
  expect(openPages()).toEqual(['/txn/amt']);
  await pressBack();
  expect(openPages()).toEqual(['/txn/amt', '/errorScreen/cancelPay']);
  await pressBack();
  await userEvent.press(screen.getByLabelText('Back'));
  await settle();
  expect(openPages()).toEqual(['/txn/amt', '/errorScreen/cancelPay']);
});

test('the back key leaves a payment for the partner’s cards without a question, even after a decline', async () => {
  // The spy sits on the prototype and is set before the launch, so it also catches instances that
  // the app creates while starting.
  const closeLater = jest.spyOn(IntentPayUtil.prototype, 'closeIntentWithData');
  await launch(toAmount);
  const payment = `${uri}&usw-pc=KVRA`;
  await askForPayment(payment);
  const declined = {
    type: 'FAILED_TXN_RESPONSE',
    dataMap: { mode: 'INTENT', paymentAddress: payment },
  } as const;
  await enter(() => push(Routes.AmountInputV2, pageAfterDecline(declined)));
  // The declined payment adds two pages above the first amount page. Three back presses therefore
  // lead to the tabs, and the fourth asks about leaving the app.
  expect(openPages()).toEqual(['bottomTab', '/txn/amt', '/txn/amt/v3', expect.anything()]);
  await pressBack();
  await pressBack();
  await pressBack();
  expect(openPages()).toEqual(['bottomTab']);
  expect(closeLater).not.toHaveBeenCalled();
  await pressBack();
  expect(openPages()).toEqual(['bottomTab', '/errorScreen/exitApp']);
});

test.each([
  ['doesn’t close the question whether to cancel', uri, ['/txn/amt', '/errorScreen/cancelPay']],
  ['doesn’t open a page again that the user has left', `${uri}&usw-pc=KVRA`, ['bottomTab']],
])('a late answer to the first action %s', async (_, payment, pages) => {
  await launch(toAmount);
  const { promise, resolve } = Promise.withResolvers<void>();
  whenAnswered = promise;
  await askForPayment(payment);
  // The user goes back while the first action is still unanswered; the answer is released only
  // after that.
  await pressBack();
  await enter(resolve);
  expect(openPages()).toEqual(pages);
});

test('a payment that can’t begin shows an error, and the other app is told of a failure', async () => {
  await launch(undefined);
  await askForPayment();
  expect(openPages()).toEqual(['/txn/amt', 'error/amountInput/somethingWentWrong']);
  await userEvent.press(screen.getByText('Try Again'));
  await settle();
  expect(closes().at(-1)).toEqual([{ Status: 'FAILURE' }, 0]);
});
