import type { PageSource } from '../answers/sources.ts';
import { navigate } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { button, buttonSlot, titleSlot } from '../builders/widgets.ts';

/** The query says what was done. */
export const OPERATION_DONE_PAGE = '/upi/done';

export const operationDone: PageSource = {
  answer: ({ query }) =>
    page({ pn: 'OperationDone', pgid: 'operation_done' }, [
      titleSlot(query.get('what') ?? 'Done', 'Agreed to with your UPI PIN'),
      buttonSlot('home', [
        button('Go to home', navigate('/homepage', { params: { mode: 'clear' } })),
      ]),
    ]),
};
