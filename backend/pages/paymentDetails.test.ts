import type { PageResponse } from '@/network/wire/page';
import type { PageSource } from '../answers/sources';
import { createState } from '../BackendState';
import { pageSources } from './index';

const state = createState();
const [asha] = state.users;
const newestFirst = asha!.records.ledger.list();

function pageAt(path: string, id: string): PageResponse {
  const { answer } = pageSources.get(path) as PageSource & { answer: (visit: object) => never };
  const query = new URLSearchParams({ transactionId: id });
  return answer({ state, user: asha, origin: '', query, requestContext: {} });
}

test.each<[place: number, kind: string, button: string, texts: string[]]>([
  [1, 'paid', 'Pay again', ['Paid to', 'Meera Iyer', '₹350', 'Note', 'Lunch']],
  [2, 'pending', '', ['Paying to', 'Their bank is taking a little longer']],
  [3, 'received', '', ['Received from', 'Ravi Menon']],
  [
    4,
    'failed',
    'Try again',
    ['Not paid to', 'Your money is safe', '9000000001@kavora\nHDFC Bank XX1002'],
  ],
  [7, 'by Autopay', '', ['Paid to', 'City Music', 'Autopay']],
  [8, 'to an own account', '', ['Paid to', 'HDFC Bank XX1002']],
  [9, 'from the wallet', 'Pay again', ['9000000001@kavora\nzeniUPI Plus']],
  [12, 'requested', '', ['Requested from', 'Ravi Menon']],
  [13, 'declined', '', ['Declined request from']],
  [14, 'expired', '', ['Expired request from']],
  [17, 'with a cashback in percent', 'Pay again', ['Cashback', '₹4.40']],
  [40, 'for an old recharge', '', ['City Mobile', 'Recharge of 98765 00002']],
])(
  'payment %i (%s) shows the same texts and button on its details page and on its receipt',
  (place, _, button, texts) => {
    const { transactionId } = newestFirst[place - 1]!;
    for (const path of ['/txn/details_v2', '/txn/details_v3']) {
      const shown = JSON.stringify(pageAt(path, transactionId));
      const missing = [...texts, transactionId].filter(
        (text) => !shown.includes(JSON.stringify(text)),
      );
      expect({ path, missing }).toEqual({ path, missing: [] });
      expect(/(?:Pay|Try) again(?=")/.exec(shown)?.[0] ?? '').toBe(button);
    }
  },
);
