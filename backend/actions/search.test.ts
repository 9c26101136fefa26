import type { ActionResponse } from '@/network/wire/answer';
import type { ActionCall, ActionSource } from '../answers/sources';
import { createState } from '../BackendState';
import type { User } from '../session/users';
import { searchActions } from './search';

type Answer = (call: Pick<ActionCall, 'params' | 'state'> & { user: User }) => ActionResponse;

const { answer } = new Map(searchActions).get('DEV__FIND_PAYEE') as ActionSource & {
  answer: Answer;
};

const payee = (name: string, mode: string, paymentAddress: string) => ({
  title: { value: { text: name } },
  requestContext: { requestContext: { mode, paymentAddress } },
});

test.each([
  ['9876512345', [payee('Naina Sethi', 'MOBILE_NUMBER', '9876512345')]],
  ['+91 98765-12346', [payee('Om Puri', 'MOBILE_NUMBER', '9876512346')]],
  ['ravi@kavora', [payee('Ravi Menon', 'VPA', 'ravi@kavora')]],
  ['Ravi@Kavora', [payee('Ravi Menon', 'VPA', 'ravi@kavora')]],
  ['9876599999', []],
  ['987651', []],
])(
  'a search for %s finds a payee only by the complete number or address',
  (query, searchResults) => {
    const params = { type: 'DEV__FIND_PAYEE', query };
    const state = createState();
    expect(answer({ params, state, user: state.users[0]! })).toMatchObject({
      actionResponseContext: { searchResults },
    });
  },
);
