import type { ShareContext } from '@/network/wire/action';
import type { ActionResponse } from '@/network/wire/answer';
import type { SendMoneyMode, SendMoneyRequestContext } from '@/network/wire/payment';
import type { SearchResultCard } from '@/network/wire/search';
import type { ActionSource } from '../answers/sources.ts';
import type { BackendState } from '../BackendState.ts';
import { action } from '../builders/action.ts';
import { runAction } from '../builders/answer.ts';
import { richText } from '../builders/widgets.ts';
import { isUpiAddress } from '../codes/paymentText.ts';
import { payeeAt, payeeWithNumber } from '../dataSync/payees.ts';
import { readMobileNumber, type User } from '../session/users.ts';

/** Finds a payee by a complete mobile number or UPI address. */
const findPayee: ActionSource = {
  answer: ({ state, user, params }) => ({
    actionSuccess: true,
    actionResponseContext: { searchResults: payeesFor(state, user, String(params.query)) },
  }),
};

function payeesFor(state: BackendState, user: User, query: string): SearchResultCard[] {
  if (isUpiAddress(query)) {
    const { name, vpa } = payeeAt(state, user.records, query);
    return [payeeCard(name, 'VPA', vpa)];
  }
  const number = readMobileNumber(query);
  const payee = payeeWithNumber(state, number);
  return number && payee ? [payeeCard(payee.name, 'MOBILE_NUMBER', number)] : [];
}

function payeeCard(name: string, mode: SendMoneyMode, paymentAddress: string): SearchResultCard {
  const requestContext: SendMoneyRequestContext = {
    type: 'KVUPI__SEND_MONEY',
    mode,
    paymentAddress,
  };
  return {
    type: 'PrimitiveCard',
    title: { value: richText(name) },
    description: { value: richText(paymentAddress) },
    avatar: { charToShow: name },
    requestContext: { requestContext },
  };
}

/** Shares a text with one contact, who can invite the user to the app. */
const requestInvite: ActionSource = {
  answer: ({ params }) =>
    share({
      text: { text: 'Can you invite me to Kavora?' },
      shareSingle: true,
      shareMobileNumber: String(params.receiverPhoneNo),
    }),
};

const tellFriend: ActionSource = {
  answer: () => share({ text: { text: 'I pay with Kavora. Join me!' } }),
};

const share = (shareContext: ShareContext): ActionResponse =>
  runAction(action('CLIENT_SHARE', { params: { dataAction: { shareContext } } }));

export const searchActions: readonly [string, ActionSource][] = [
  ['DEV__FIND_PAYEE', findPayee],
  ['KVCBC__WL_REQUEST_INVITE', requestInvite],
  ['DEV__TELL_A_FRIEND', tellFriend],
];
