import type { PushMessage } from '@/native/contracts/push';
import type { BackendState } from './BackendState.ts';
import { ravi } from './ledger/parties.ts';
import { REQUESTS_PAGE, titleOfRequest } from './pages/moneyRequests.ts';
import type { User } from './session/users.ts';

/** What this server, and the services beside it, push to phones. */
const messages = {
  // Ravi asks again, but for the same money, as long as he has no answer.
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
  /** Of the phone that is to get it. */
  token: string;
  kind: PushKind;
  /** Of "A page". */
  url?: string;
}

/** The message as the phone gets it; null where the phone isn't this user's. */
export function push(state: BackendState, order: PushOrder): PushMessage | null {
  const user = state.users.find(({ mobileNumber }) => mobileNumber === order.to);
  const write: WriteMessage = messages[order.kind];
  const message = user && write(order, user, state);
  return message && state.pushTokens.get(order.token) === user ? message : null;
}
