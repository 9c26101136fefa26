import type { PushMessage } from '@/native/contracts/push';
import type { BackendState } from './BackendState.ts';
import { ravi } from './ledger/parties.ts';
import { REQUESTS_PAGE, titleOfRequest } from './pages/moneyRequests.ts';
import type { User } from './session/users.ts';

/**
 * Writes the messages that this server, the support chat and the campaign service push to phones.
 */
const messages = {
  // Pushing this again repeats Ravi's request. He makes a new one only once it has been answered.
  'Asks for money': (order, { records: { moneyRequests } }, { bank }) => {
    let request = moneyRequests.find(({ from }) => from === ravi);
    if (!request) {
      request = { id: bank.newTransactionId(), from: ravi, amount: 250, note: 'Concert tickets' };
      moneyRequests.unshift(request);
    }
    return {
      notification: {
        title: titleOfRequest(request),
        body: request.note,
        android: { channelId: 'requests' },
      },
      data: { url: REQUESTS_PAGE },
    };
  },
  'A page': ({ url = '' }) => ({
    notification: { title: 'Something new', body: url },
    data: { url },
  }),
  'Support answers': () => ({
    data: { source: 'freshchat_user', body: 'Your money is on its way' },
  }),
  Campaign: () => ({ data: { push_from: 'moengage', title: 'Ten rupees back on each recharge' } }),
} satisfies Record<string, WriteMessage>;

type WriteMessage = (order: { url?: string }, user: User, state: BackendState) => PushMessage;

export type PushKind = keyof typeof messages;

export interface PushOrder {
  /** Mobile number of a user. */
  to: string;
  /** The push token of the phone that gets the message. */
  token: string;
  kind: PushKind;
  /** The page that a message of the kind "A page" opens. */
  url?: string;
}

/**
 * Returns the message as the phone receives it, or null if the phone isn't registered for this
 * user.
 */
export function push(state: BackendState, order: PushOrder): PushMessage | null {
  const user = state.users.find(({ mobileNumber }) => mobileNumber === order.to);
  const write: WriteMessage = messages[order.kind];
  const message = user && write(order, user, state);
  return message && state.pushTokens.get(order.token) === user ? message : null;
}
