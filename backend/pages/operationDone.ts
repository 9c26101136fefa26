import type { PageSource } from '../answers/sources.ts';
import { goHome } from '../builders/action.ts';
import { bottomButton, messageSlot, tick } from '../builders/message.ts';
import { page } from '../builders/page.ts';
import { button } from '../builders/widgets.ts';

/** The page that confirms an operation. The query `what` names it. */
export const OPERATION_DONE_PAGE = '/upi/done';

export const operationDone: PageSource = {
  answer: ({ query, origin }) =>
    page({ pn: 'OperationDone', pgid: 'operation_done' }, [
      messageSlot(tick(origin), query.get('what') ?? 'Done', 'You confirmed it with your UPI PIN'),
      bottomButton(button('Go to home', goHome)),
    ]),
};
