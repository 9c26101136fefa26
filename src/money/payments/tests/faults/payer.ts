import type { RenderResult } from '@testing-library/react-native/pure';
import { StyleSheet } from 'react-native';
import type { Wallet } from '@/native/simulated/npci/wallets';
import { capitalize } from '@/platform/text/labels';
import { createWorld, type System } from '@/testing/wholeApp';

/**
 * The pages that the user may see during a payment, each with the text by which it is recognised.
 */
const sights = {
  'Payment in process': 'Payment in process',
  'Payment pending': 'Payment pending',
  receipt: 'Paid to',
  'failed receipt': 'Not paid to',
  waiting: /^Paying /,
  decline: /^(No money was taken\.|There is less in this account than you want to pay\.)$/,
  'choice of an account': 'Choose to pay with',
  amount: /^Pay ₹/,
  payees: 'Not on UPI',
  home: 'Hello, Asha',
} as const;
export type Sight = keyof typeof sights | 'PIN page' | 'something else';

/** The last payment before the test, as the history shows it. */
const EARLIER = 'Meera Iyer, ₹350, Success';
const ROWS_IN_SIGHT = 9;

/** Other apps wait for five minutes. This is a second more. */
export const ASKING_APP_WAITS = 301_000;

export type Payer = Awaited<ReturnType<typeof createPayer>>;

/** Plays Asha, a user who sees the screen of the app and taps on it. */
export async function createPayer(system: System = 'android') {
  const world = createWorld(system);
  const { control, pass, until, start } = world;

  const find = (text: string | RegExp) => world.run.screen.queryAllByText(text).at(-1);
  const texts = () => world.run.screen.queryAllByText(/./).map(textIn);
  const seeing = <T>(look: () => T | undefined | false, wanted: string) =>
    until(look, () => `${wanted}, with ${sight()} in sight: ${texts().join(' | ')}`);
  const see = (text: string | RegExp) => seeing(() => find(text), String(text));
  const seeLabel = (label: string | RegExp) =>
    seeing(() => world.run.screen.queryAllByLabelText(label).at(-1), String(label));
  async function tap(text: string | RegExp): Promise<void> {
    await world.run.fireEvent.press(await see(text));
  }
  const pinPage = () => world.run.phone.modules.RiloUpiHandlerModule.state.pinPage ?? undefined;

  function sight(): Sight {
    const names = Object.keys(sights) as (keyof typeof sights)[];
    return pinPage() ? 'PIN page' : (names.find((name) => find(sights[name])) ?? 'something else');
  }

  /** Opens a page of the app by a link. */
  const goTo = (path: string) =>
    world.run.phone.raise('AppLinks', 'url', { url: `kavora://app${path}` });

  await start();
  await tap('Continue as 9000000001');
  await see(sights.home);

  return {
    system,
    control,
    pass,
    start,
    watch: world.watch,
    goTo,
    find,
    see,
    seeLabel,
    tap,
    sight,
    texts,
    get phone() {
      return world.run.phone;
    },
    comesTo: (wanted: Sight) => seeing(() => sight() === wanted, wanted),
    /** Taps a second time before the app has drawn anything. */
    async tapTwice(text: string): Promise<void> {
      const button = await see(text);
      await world.run.act(async () => {
        click(button);
        click(button);
      });
    },
    async choosePayee(name: string, rupees: number): Promise<void> {
      goTo('/dev/pay');
      await see(sights.payees);
      await tap(name);
      await world.run.fireEvent.changeText(await seeLabel('Amount in rupees'), String(rupees));
    },
    textOf: (text: RegExp) => texts().findLast((shown) => text.test(shown)),
    async typeAmount(rupees: number): Promise<void> {
      const field = world.run.screen.queryByLabelText('Amount in rupees');
      if (field) {
        await world.run.fireEvent.changeText(field, String(rupees));
      }
    },
    async tapIfThere(label: RegExp): Promise<void> {
      const button = world.run.screen.queryByLabelText(label);
      if (button) {
        await world.run.fireEvent.press(button);
      }
    },
    findLabel: (label: string | RegExp) => world.run.screen.queryAllByLabelText(label).at(-1),
    press: (element: Element) => world.run.fireEvent.press(element),
    /** Has the web page that is open in the app post a message. */
    async webPageSays(message: { url: string; data: string }): Promise<void> {
      const { screen, fireEvent } = world.run;
      const view = await seeing(
        () => screen.container.queryAll(({ type }) => type === 'WebView').at(-1),
        'a web page',
      );
      await fireEvent(view, 'message', { nativeEvent: message });
    },
    async tapLabel(label: RegExp): Promise<void> {
      await world.run.fireEvent.press(await seeLabel(label));
    },
    async type(label: string, text: string): Promise<void> {
      await world.run.fireEvent.changeText(await seeLabel(label), text);
    },
    async loadWallet(): Promise<void> {
      goTo('/dev/pay');
      await tap('Load ₹500');
      await this.givePin();
      await see(sights.receipt);
    },
    givePin: async (pin = '123456') => (await seeing(pinPage, 'the PIN page')).submit([pin]),

    /** The balance of the UPI Lite wallet in rupees, from the NPCI library and from the bank. */
    async walletBalances() {
      const [wallet] = Object.values(world.run.phone.modules.RiloUpiHandlerModule.state.wallets);
      const { accounts } = await control.ledger();
      const money = accounts.find(({ name }) => name === 'Asha Rao, zeniUPI Plus');
      return { phone: Number(wallet?.balance ?? 0), bank: (money?.balance ?? 0) / 100 };
    },
    /** Changes the wallet in the NPCI library without the app noticing. */
    changeWallet(change: Partial<Wallet>): void {
      const library = world.run.phone.modules.RiloUpiHandlerModule;
      const wallets = Object.entries(library.state.wallets).map(
        ([key, wallet]) => [key, wallet && { ...wallet, ...change }] as const,
      );
      library.change({ wallets: Object.fromEntries(wallets) });
    },
    payments,
    readReceipt,
    /**
     * Compares the payments that the app shows with those of the banks, before and after a restart.
     */
    async expectTrueHistory(): Promise<void> {
      const made = await payments();
      const receipt = readReceipt();
      if (receipt) {
        expect(made).toContainEqual(receipt);
      }
      if (texts().some((text) => text.startsWith('9000000001@kavora zeniUPI Plus'))) {
        const { phone, bank } = await this.walletBalances();
        expect(phone).toBe(bank);
      }

      await start();
      await tap('History');
      const expected = made.map(
        ({ payee, verb, amount }) =>
          `${capitalize(payee)}, ${amount}, ${verb === 'Paid' ? 'Success' : 'Failed'}`,
      );
      const newest = [EARLIER, ...expected].toReversed().slice(0, ROWS_IN_SIGHT).join(' | ');
      await seeing(() => listed().join(' | ').startsWith(newest), newest);
    },
  };

  /** The newest payments of the history. The list reuses its rows, so they are sorted by place. */
  function listed(): string[] {
    const rows = world.run.screen.queryAllByLabelText(/, \+?₹.* ‘\d\d$/);
    const top = (row: Element) => Number(StyleSheet.flatten(row.parent?.props.style).top);
    return rows
      .sort((one, other) => top(one) - top(other))
      .map((row) => String(row.props.accessibilityLabel).replace(/, [^,]*$/, ''));
  }

  /** Reads the receipt on the screen, if there is one. */
  function readReceipt(): Payment | undefined {
    const shown = texts();
    const after = (text: string, lines = 1) => shown[shown.indexOf(text) + lines] ?? '';
    const verb = (['Paid', 'Not paid'] as const).find((one) => shown.includes(`${one} to`));
    return (
      verb && {
        id: after('UPI transaction ID'),
        payee: after(`${verb} to`),
        verb,
        amount: after(`${verb} to`, 2),
      }
    );
  }

  /** All payments so far, oldest first. Fails if money was lost or taken twice. */
  async function payments(): Promise<Payment[]> {
    const { accounts, movements } = await control.ledger();
    expect(accounts.reduce((sum, { balance }) => sum + balance, 0)).toBe(0);
    const ids = movements.map(({ transactionId }) => transactionId);
    expect(new Set(ids).size).toBe(ids.length);
    const nameOf = (id: string) => accounts.find((account) => account.id === id)?.name ?? '';
    const made: Payment[] = [];
    for (const { transactionId: id, from, to, amount } of movements) {
      const payment = {
        id,
        payee: nameOf(to).replace('Asha Rao, ', ''),
        amount: `₹${amount / 100}`,
      };
      const returned = made.find(
        (earlier) =>
          earlier.payee === nameOf(from) &&
          earlier.amount === payment.amount &&
          earlier.verb === 'Paid',
      );
      if (returned) {
        returned.verb = 'Not paid';
      } else {
        made.push({ ...payment, verb: 'Paid' });
      }
    }
    return made;
  }
}

interface Payment {
  id: string;
  payee: string;
  amount: string;
  verb: 'Paid' | 'Not paid';
}

type Element = ReturnType<RenderResult['getByText']>;

function click(element: Element): void {
  let target: Element | null = element;
  while (target && !target.props.onClick) {
    target = target.parent;
  }
  (target?.props.onClick as ((event: object) => void) | undefined)?.({});
}

const textIn = ({ children }: Pick<Element, 'children'>): string =>
  children.map((child) => (typeof child === 'string' ? child : textIn(child))).join('');
