import type * as Development from '@/app/development/giveWallet';
import type * as App from '@/app/store';
import { createPayer } from '@/money/payments/tests/faults/payer';

export type Holder = Awaited<ReturnType<typeof createHolder>>;

/** Creates a test user, Asha, who has this many rupees in a UPI Lite wallet. */
export async function createHolder(rupees: number) {
  const payer = await createPayer();
  // Each start of the app loads its modules again, so they can't be imported once at the top.
  const { giveWallet } = require('@/app/development/giveWallet') as typeof Development;
  await giveWallet('9000000001', String(rupees));
  // The stored copy of the home page is from before there was a wallet. It expires after a minute.
  await payer.pass(61_000);
  await payer.start();

  /** Goes back to the home page. Unlike a link, the back key also works without a network. */
  async function goHome(): Promise<void> {
    for (let pages = 0; pages < 5 && payer.sight() !== 'home'; pages += 1) {
      payer.phone.pressBack();
      await payer.pass(500);
    }
    await payer.comesTo('home');
  }

  return {
    payer,
    goHome,
    /** Whether the app shows that it is refreshing the balance or reactivating the wallet. */
    isBusy(): boolean {
      const { store } = require('@/app/store') as typeof App;
      const { liteBalanceUpdating, liteReactivating } = store.getState().UPILiteStore;
      return liteBalanceUpdating || liteReactivating;
    },
    /** Checks that the home page and the management page show this balance. */
    async expectBalance(balance: number): Promise<void> {
      await goHome();
      await payer.tap(`zeniUPI Plus Balance:  ₹${balance}`);
      await payer.see(`₹${balance}`);
    },
  };
}
