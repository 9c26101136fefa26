/*
 * Shows how many payments the visitor's ledger holds and offers one button for each key of
 * `dataChanges`. A button sends `DEV__CHANGE_DATA` with its key as `change`, so a new entry there
 * gets its button without an edit here.
 */
import { dataChanges } from '../../actions/changeData.ts';
import type { PageSource } from '../../answers/sources.ts';
import { action } from '../../builders/action.ts';
import { click, neverCached, page } from '../../builders/page.ts';
import { button, buttonSlot, textSlot, titleSlot } from '../../builders/widgets.ts';

/**
 * Shared by the page and the tracking of its buttons, so that a click is reported under the page
 * on which it happened.
 */
const name = { pn: 'DevStores', pgid: 'dev_stores' };

/** Changes data at the server that the app also stores on the phone. */
export const storesPage: PageSource = {
  answer: ({ user }) =>
    page(
      name,
      [
        titleSlot('At the server'),
        textSlot('payments', `${user.records.ledger.list().length} payments`),
        buttonSlot(
          'changes',
          Object.keys(dataChanges).map((change) =>
            button(
              change,
              action('DEV__CHANGE_DATA', {
                tracking: click(name, 'ChangeData', 'BUTTON_LIST_WIDGET'),
                params: { change },
              }),
              { buttonViewType: 'OUTLINE' },
            ),
          ),
        ),
      ],
      { pageTitle: 'Stores', ...neverCached },
    ),
};
