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
  return { context, amount: String(Number(params.amount) || ''), note: textOf(params.note) };
}

/** The payment that a page asks the amount for. */
function paymentOn(page: Partial<PageRouteParams> = {}): SendMoneyRequestContext | undefined {
  const { requestContext, requestParams } = page;
  const asked = requestContext ?? requestParams?.requestContext;
  return startedIn(page)?.context ?? (asked as SendMoneyRequestContext | undefined);
}

/**
 * The parameters with which a page opens again after the server has refused what was started there.
 * They contain what the user had typed.
 */
export function reopenedPage(
  { requestParams, ...page }: PageRouteParams,
  { params: sent = {} }: Action,
  started: StartedPayment | undefined,
): PageRouteParams {
  // `requestParams` may also describe an earlier decline, which must not be shown again.
  const requestContext =
    page.requestContext ?? (requestParams?.requestContext as PageRouteParams['requestContext']);
  const { amount, autoLoadEnabled } = sent;
  return {
    ...page,
    screenParams: { ...page.screenParams, started },
    // The app fills its own amount pages. For all others, the server does so.
    requestContext:
      started || !amount ? requestContext : { ...requestContext, amount, autoLoadEnabled },
  };
}

export const startedIn = ({ screenParams }: Partial<PageRouteParams>) =>
  screenParams?.started as StartedPayment | undefined;

/** Two orders from the same payee are two payments. */
const isSamePayment = (one: SendMoneyRequestContext, other: SendMoneyRequestContext) =>
  isSamePayee(one, other) && textOf(one.upiRequestId) === textOf(other.upiRequestId);

/** Compares texts, because the server may send a mobile number as a number. */
export const isSamePayee = (one: SendMoneyRequestContext, other: SendMoneyRequestContext) =>
  textOf(one.paymentAddress) === textOf(other.paymentAddress);
