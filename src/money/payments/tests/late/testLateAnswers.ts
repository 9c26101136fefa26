import type { System } from '@/testing/wholeApp';
import { createPayer, type Payer } from '../faults/payer';
import { lateThings, nextThings, type LateThing } from './table';

/** How late the answers are, in milliseconds. */
const DELAY = 6000;

/**
 * Returns pairs of a late thing and a next thing. Android tests one half of all pairs, and iOS the
 * other. To test all pairs on both, run `LATE_ANSWERS=all jest src/money/payments/tests/late`.
 */
const pairsFor = (system: System) =>
  Object.keys(lateThings)
    .flatMap((late, row) =>
      Object.keys(nextThings).map((next, column) => ({ late, next, isForIos: (row + column) % 2 })),
    )
    .filter(
      (pair) => process.env.LATE_ANSWERS === 'all' || pair.isForIos === Number(system === 'ios'),
    );

/** Tests that an answer changes nothing about what the user has begun since. */
export function testLateAnswers(system: System): void {
  let payer: Payer;
  beforeAll(async () => {
    payer = await createPayer(system);
  });

  /** Starts the late thing from home. The returned function says who has been paid since. */
  async function startLate({ needsWallet, start, call }: LateThing) {
    await payer.control.clearRules();
    await payer.start();
    await payer.comesTo('home');
    if (needsWallet && (await payer.walletBalances()).phone < 100) {
      await payer.loadWallet();
    }
    const { length: before } = await payer.payments();
    await payer.control.addRule({ ...call, times: 1, delay: DELAY });
    await start(payer);
    await payer.pass(300);
    return async () => (await payer.payments()).slice(before).map(({ payee }) => payee);
  }

  test.each(pairsFor(system))('$late is late, and the user $next', async ({ late, next }) => {
    const lateThing = lateThings[late]!;
    const { begin, shows, end, pays } = nextThings[next]!;
    const paid = await startLate(lateThing);
    await begin(payer);
    await payer.pass(2 * DELAY);
    expect(payer.texts()).toEqual(expect.arrayContaining([...shows]));
    await end?.(payer);
    expect(await paid()).toEqual([lateThing.pays, pays].filter(Boolean));
  });

  if (system === 'ios') {
    // An iPhone has no back key.
    return;
  }
  test.each(Object.keys(lateThings))('%s is late, and the user goes back', async (late) => {
    const lateThing = lateThings[late]!;
    const paid = await startLate(lateThing);
    payer.phone.pressBack();
    await payer.pass(2 * DELAY);
    expect(payer.texts()).toContain(lateThing.afterBack);
    expect(await paid()).toEqual([lateThing.pays].filter(Boolean));
  });
}
