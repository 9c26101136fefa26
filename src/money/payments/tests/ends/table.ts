import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import type { System } from '@/testing/wholeApp';
import type { EntryWay } from '../../../../../backend/panel/page/entryWays';
import { faultAt } from '../../../../../backend/panel/page/paymentFaults';
import { ASKING_APP_WAITS, type Payer, type Sight } from '../faults/payer';

export interface Payee {
  name: string;
  address: string;
}
export const meera: Payee = { name: 'Meera Iyer', address: 'meera@kavora' };
/** The bank of this payee takes a few seconds to move the money. */
const slowBank: Payee = { name: 'Slow Bank', address: 'slow@kavora' };

/** A small amount, because one account makes all payments of the table. */
export const RUPEES = 20;
const paymentLink = ({ address }: Payee) => `upi://pay?pa=${address}&am=${RUPEES}`;

/** A way to open the page with the "Pay" button. */
export interface WayIn {
  /** How the phone opens the app, and with which link. If missing, the user starts at home. */
  entry?: { by: EntryWay; url: (payee: Payee) => string };
  /** The steps of the user in a running app before `entry`. */
  before?: (payer: Payer) => Promise<void>;
  /** The steps of the user after that, which lead to the payment. */
  act?: (payer: Payer, payee: Payee) => Promise<void>;
  /** Whether another app waits for the result. */
  isAskedFor?: boolean;
}

async function showCode(payer: Payer, payee: Payee): Promise<void> {
  payer.phone.modules.QRScannerModule.change({ inView: 'code', code: paymentLink(payee) });
}

export const waysIn = {
  home: {
    act: async (payer, { name }) => {
      payer.goTo('/dev/start');
      await payer.tap('Payees of every kind');
      await payer.tap(name);
    },
  },
  scan: {
    act: async (payer, payee) => {
      await payer.tapLabel(/^Scan any QR/);
      await showCode(payer, payee);
    },
  },
  'another app': { entry: { by: 'link', url: paymentLink }, isAskedFor: true },
  notification: {
    entry: { by: 'notification', url: ({ address }) => `kavora://app/txn/amt/v3?pa=${address}` },
  },
  shortcut: { entry: { by: 'shortcut', url: () => 'kavora://app/qrScanner' }, act: showCode },
  'web page': {
    act: async (payer, payee) => {
      payer.goTo('/dev/start');
      await payer.tap('Actions');
      await payer.tap('CX__OPEN_WEB_VIEW');
      const params = { upiIntent: paymentLink(payee), paymentInitSource: 'WEB' };
      const data = JSON.stringify({ type: 'WEBVIEW_PAYMENT_INTENT', params });
      await payer.webPageSays({ url: WEB_ORIGIN, data });
    },
  },
  'partner’s cards': {
    before: async (payer) => {
      await payer.tap('Card');
      await payer.tap('Partner card');
      await payer.pass(500);
      payer.phone.modules.UpswingSdkModule.state.page?.leave();
    },
    entry: { by: 'link', url: (payee) => `${paymentLink(payee)}&usw-pc=KVRA` },
  },
} satisfies Record<string, WayIn>;

/** The course of a payment from the page with the "Pay" button until the user wants to go home. */
export interface WayOut {
  payee?: Payee;
  act: (payer: Payer) => Promise<void>;
  /** How many payments take money. */
  paid: 0 | 1;
  /**
   * The result that an app has to get if it asked for the payment. Missing if the money may still
   * move after the user has left: that app then gets a success or nothing.
   */
  result?: 'SUCCESS' | 'FAILURE';
  /** The pages that the user must not come across on the way home. */
  isOver: readonly Sight[];
}

async function pay(payer: Payer, pin?: string): Promise<void> {
  await payer.tap(/^Pay ₹/);
  await payer.givePin(pin);
}

const afterMoneyMoved: readonly Sight[] = ['amount', 'choice of an account', 'PIN page', 'waiting'];

export const waysOut = {
  paid: {
    act: async (payer) => {
      await pay(payer);
      await payer.see(/^Paid to/);
    },
    paid: 1,
    result: 'SUCCESS',
    isOver: afterMoneyMoved,
  },
  'paid after a wait': {
    payee: slowBank,
    act: async (payer) => {
      await pay(payer);
      await payer.comesTo('waiting');
      await payer.see(/^Paid to/);
    },
    paid: 1,
    result: 'SUCCESS',
    isOver: afterMoneyMoved,
  },
  'left while the bank takes its time': {
    payee: slowBank,
    act: async (payer) => {
      await pay(payer);
      await payer.comesTo('waiting');
    },
    paid: 1,
    isOver: afterMoneyMoved,
  },
  'never answered': {
    act: async (payer) => {
      await payer.control.addRule(faultAt('Pay', 'Always lost'));
      await pay(payer);
      await payer.comesTo('Payment pending');
    },
    paid: 1,
    isOver: afterMoneyMoved,
  },
  declined: {
    act: async (payer) => {
      await pay(payer, '111111');
      await payer.comesTo('decline');
    },
    paid: 0,
    result: 'FAILURE',
    isOver: ['PIN page', 'waiting'],
  },
  cancelled: {
    act: async (payer) => {
      await payer.tap(/^Pay ₹/);
      await payer.comesTo('PIN page');
      payer.phone.modules.RiloUpiHandlerModule.state.pinPage?.leave();
      await payer.comesTo('amount');
    },
    paid: 0,
    result: 'FAILURE',
    isOver: ['PIN page', 'waiting'],
  },
  'timed out': {
    act: (payer) => payer.pass(ASKING_APP_WAITS),
    paid: 0,
    result: 'FAILURE',
    isOver: ['PIN page', 'waiting'],
  },
} satisfies Record<string, WayOut>;

/** The state of the app when the payment begins. */
export interface AppState {
  isRunning: boolean;
  /** Whether the phone has no biometrics, so that the app asks for its own PIN at each start. */
  hasAppPin: boolean;
}

export const appStates = {
  closed: { isRunning: false, hasAppPin: false },
  open: { isRunning: true, hasAppPin: false },
  'closed, with an app PIN': { isRunning: false, hasAppPin: true },
  locked: { isRunning: true, hasAppPin: true },
} satisfies Record<string, AppState>;

const systems = ['android', 'ios'] as const satisfies readonly System[];

export interface Case {
  wayIn: keyof typeof waysIn;
  wayOut: keyof typeof waysOut;
  system: System;
  appState: keyof typeof appStates;
}

/** The combinations that can't happen, by their reason. */
const impossible: Record<string, (wayIn: Case['wayIn'], appState: Case['appState']) => boolean> = {
  'a locked app has to be unlocked before the user can start at home': (wayIn, appState) =>
    appState === 'locked' && !('entry' in waysIn[wayIn]),
};

const keysOf = <Key extends string>(table: Record<Key, unknown>) => Object.keys(table) as Key[];

const statesFor = (wayIn: Case['wayIn']) =>
  keysOf(appStates).filter(
    (appState) => !Object.values(impossible).some((isSo) => isSo(wayIn, appState)),
  );

/** All possible combinations. */
export const allCases = (): Case[] =>
  keysOf(waysIn).flatMap((wayIn) =>
    keysOf(waysOut).flatMap((wayOut) =>
      systems.flatMap((system) =>
        statesFor(wayIn).map((appState) => ({ wayIn, wayOut, system, appState })),
      ),
    ),
  );

/** Each way in with each way out on each system. The app states take turns. */
export const someCases = (): Case[] =>
  keysOf(waysIn).flatMap((wayIn, row) => {
    const states = statesFor(wayIn);
    return keysOf(waysOut).flatMap((wayOut, column) =>
      systems.map((system, layer) => {
        const appState = states[(row + column + layer) % states.length]!;
        return { wayIn, wayOut, system, appState };
      }),
    );
  });
