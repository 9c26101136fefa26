import type * as Development from '@/app/development/holdWallet';
import type * as App from '@/app/store';
import { createPayer } from '@/money/payments/faults/payer';
import type { Wallet } from '@/native/simulated/npci/wallets';

export type Holder = Awaited<ReturnType<typeof createHolder>>;

/** Asha with so many rupees in a UPI Lite wallet. */
export async function createHolder(rupees: number) {
  const payer = await createPayer();
  // Each start of the app loads its modules anew.
  const { holdWallet } = require('@/app/development/holdWallet') as typeof Development;
  await holdWallet('9000000001', String(rupees));
  // Until then home is a copy from before there was a wallet.
  await payer.pass(61_000);
  await payer.start();

  /** Also without a network, which a page needs that a link opens. */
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
    /** Changes what the phone's library holds, behind the app's back. */
    changeWallet(change: Partial<Wallet>): void {
      const library = payer.phone.modules.RiloUpiHandlerModule;
      const wallets = Object.entries(library.state.wallets).map(
        ([key, wallet]) => [key, wallet && { ...wallet, ...change }] as const,
      );
      library.change({ wallets: Object.fromEntries(wallets) });
    },
    /** Whether the app tells that it reads the balance anew, or brings the wallet back. */
    isBusy(): boolean {
      const { store } = require('@/app/store') as typeof App;
      const { liteBalanceUpdating, liteReactivating } = store.getState().UPILiteStore;
      return liteBalanceUpdating || liteReactivating;
    },
    /** On home, and where the wallet is managed. */
    async sees(balance: number): Promise<void> {
      await goHome();
      await payer.tap(`zeniUPI Plus Balance:  ₹${balance}`);
      await payer.see(`₹${balance}`);
    },
  };
}
