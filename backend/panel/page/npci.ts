/*
 * Controls the simulated NPCI library through the state of one module: its switches, the outcome
 * of the next PIN page, and a row for each wallet it holds. Every control sends a patch to
 * `change`, and the wallet rows build a new wallet map for it.
 */
import type { Wallet } from '../../../src/native/simulated/npci/wallets.ts';
import type { Phone } from '../../../src/native/simulated/phone.ts';
import { element, row, select, textField, toggle } from './dom.ts';
import type { Section } from './section.ts';

/**
 * A select needs a text for every option, so '' stands for a wallet whose `needs` is null.
 * `walletRow` converts in both directions.
 */
const needs = {
  '': 'Ready',
  SYNC_REQUIRED: 'Needs a sync',
  LITE_KEYS_ROTATION_NEEDED: 'Needs new keys',
};

const nextPinPages = {
  works: 'Works',
  fails: 'Fails',
  closes: 'Closes by itself',
  reportsNothing: 'Reports nothing',
  reportsUnknown: 'Reports something unknown',
};

/** Chooses how the simulated NPCI library behaves, and changes the wallets that it holds. */
export const npciSection: Section = {
  title: 'NPCI library',
  shows: ({ modules: { RiloUpiHandlerModule } }) => RiloUpiHandlerModule.state,
  draw: (phone) => {
    const { RiloUpiHandlerModule } = phone.modules;
    const { hasForgottenToken, nextPinPage, isLiteSupported, recording, wallets } =
      RiloUpiHandlerModule.state;
    // Any `recording` other than 'none' ticks the box, and ticking it writes 'running'. Keys
    // without a wallet get no row.
    return [
      row(
        toggle('Token forgotten', hasForgottenToken, (isForgotten) =>
          RiloUpiHandlerModule.change({ hasForgottenToken: isForgotten }),
        ),
        toggle('UPI Lite', isLiteSupported, (isSupported) =>
          RiloUpiHandlerModule.change({ isLiteSupported: isSupported }),
        ),
        toggle('Screen recorded', recording !== 'none', (isRecorded) =>
          RiloUpiHandlerModule.change({ recording: isRecorded ? 'running' : 'none' }),
        ),
      ),
      row(
        'Next PIN page:',
        select('Next PIN page', nextPinPages, nextPinPage, (chosen) =>
          RiloUpiHandlerModule.change({ nextPinPage: chosen }),
        ),
      ),
      ...Object.entries(wallets).flatMap(([key, wallet]) =>
        wallet ? [walletRow(phone, key, wallet)] : [],
      ),
    ];
  },
};

function walletRow({ modules: { RiloUpiHandlerModule } }: Phone, key: string, wallet: Wallet) {
  // Copies the map and the wallet instead of writing into them. A patch of `balance` alone keeps
  // the wallet's `needs`, and the other keys keep their wallets.
  const change = (patch: Partial<Wallet>) =>
    RiloUpiHandlerModule.change({
      wallets: { ...RiloUpiHandlerModule.state.wallets, [key]: { ...wallet, ...patch } },
    });
  return row(
    element('span', { title: key }, 'Wallet'),
    textField('Balance', wallet.balance, (balance) => change({ balance })),
    select('State of the wallet', needs, wallet.needs ?? '', (need) =>
      change({ needs: need || null }),
    ),
  );
}
