import type { DevStoreData } from '@/app/development/stores/DevStoreWidget';
import { dataChanges } from '../../actions/changeData.ts';
import type { PageSource } from '../../answers/sources.ts';
import { action } from '../../builders/action.ts';
import { click, page, slot, widget } from '../../builders/page.ts';
import { button, buttonSlot, textSlot, titleSlot } from '../../builders/widgets.ts';

const name = { pn: 'DevStores', pgid: 'dev_stores' };
const stores: DevStoreData['store'][] = ['PAYEES', 'CONTACTS'];

/** What the app keeps copies of, beside what the server has. */
export const storesPage: PageSource = {
  answer: ({ user }) =>
    page(
      name,
      [
        ...stores.map((store) => slot(store, widget<DevStoreData>('DEV_STORE', { store }))),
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
      // A copy would tell an old number of payments. Offline it still serves when the stores are stale.
      { pageTitle: 'Stores', pageTTL: 0, hardTTL: 7 * 24 * 3_600_000 },
    ),
};
