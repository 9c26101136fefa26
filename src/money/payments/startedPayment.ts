import { pageInFront } from '@/navigation/place';
import type { Action } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { SendMoneyMode, SendMoneyRequestContext } from '@/network/wire/payment';
import { textOf } from '@/platform/json';

/**
 * What the amount page needs if it opens again because the payment wasn't made. The page has closed
 * by then, and the server's answer names little more than the payee.
 */
export interface StartedPayment {
  context: SendMoneyRequestContext;
  /** The amount in rupees, or an empty text if the payment was started without one. */
  amount: string;
  note: string;
}

/** Describes the payment that an action starts, or returns undefined if it has no payee. */
export function startedPayment({ params = {} }: Action): StartedPayment | undefined {
  const paymentAddress = textOf(params.paymentAddress);
  const upiRequestId = textOf(params.upiRequestId) || undefined;
  if (!paymentAddress) {
    return undefined;
  }
  const sent: SendMoneyRequestContext = {
    type: 'KVUPI__SEND_MONEY',
    mode: params.mode as SendMoneyMode | undefined,
    paymentAddress,
    // The user can't change the price of an order.
    ...(upiRequestId && { upiRequestId, editable: false }),
  };
  const onPage = paymentOn(pageInFront()?.params);
  const context = onPage && isSamePayment(onPage, sent) ? onPage : sent;
  return { context, amount: asTyped(params.amount), note: textOf(params.note) };
}

/** The app sends "5.00" if the user has typed "5". */
const asTyped = (amount: unknown) => String(Number(amount) || '');

/** Returns the payment whose amount this page asks for. */
function paymentOn(page: Partial<PageRouteParams> = {}): SendMoneyRequestContext | undefined {
  const { requestContext, requestParams } = page;
  const asked = requestContext ?? requestParams?.requestContext;
  return startedIn(page)?.context ?? (asked as SendMoneyRequestContext | undefined);
}

/**
 * Returns the parameters with which the page that started a payment opens again after the server
 * has refused the payment. `visit` is what the payment page was opened with, which includes what
 * the user had typed.
 */
export function pageAfterRefusal(
  { requestParams, url = '', ...page }: Partial<PageRouteParams> = {},
  visit: Partial<PageRouteParams> = {},
): PageRouteParams {
  // `requestParams` may also describe an earlier decline, which must not be shown again.
  const asked = page.requestContext ?? requestParams?.requestContext;
  const requestContext = asked as PageRouteParams['requestContext'];
  const started = startedIn(visit);
  const { amount, autoLoadEnabled } = visit.retAction?.params ?? {};
  return {
    ...page,
    url,
    screenParams: { ...page.screenParams, started },
    // The app itself fills in the amount on the pages that it builds. For all others, it asks the
    // server for a page with this amount.
    requestContext:
      started || !amount
        ? requestContext
        : { ...requestContext, amount: asTyped(amount), autoLoadEnabled },
  };
}

export const startedIn = ({ screenParams }: Partial<PageRouteParams>) =>
  screenParams?.started as StartedPayment | undefined;

/** Two orders from the same payee are two payments. */
const isSamePayment = (one: SendMoneyRequestContext, other: SendMoneyRequestContext) =>
  isSamePayee(one, other) && textOf(one.upiRequestId) === textOf(other.upiRequestId);

/** Compares texts, because the server may send a mobile number as a number. */
const isSamePayee = (one: SendMoneyRequestContext, other: SendMoneyRequestContext) =>
  textOf(one.paymentAddress) === textOf(other.paymentAddress);
