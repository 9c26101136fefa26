/*
 * Registers the tests that take a payment from a way in, through a way out, back home. The cases
 * share one holder and its app, so each starts from what the last one left. After the way home, a
 * case compares the payments made and the results handed to the asking app with the table.
 */
import type { System } from '@/testing/wholeApp';
import { entryWays } from '../../../../../backend/panel/page/entryWays';
import { ASKING_APP_WAITS, createPayer } from '../faults/payer';
import { createHolder } from './phoneHolder';
import {
  allCases,
  appStates,
  meera,
  someCases,
  waysIn,
  waysOut,
  type WayIn,
  type WayOut,
} from './table';

/** To test every combination: `PAYMENT_ENDS=all jest src/money/payments/tests/ends`. */
const cases = process.env.PAYMENT_ENDS === 'all' ? allCases() : someCases();

/** Tests the payments of the table on Android or iOS. */
export function testEnds(system: System): void {
  let holder: Awaited<ReturnType<typeof createHolder>>;
  beforeAll(async () => {
    // The app warns that it can't measure the network while the phone is offline.
    jest.spyOn(console, 'warn').mockReturnValue();
    holder = await createHolder(await createPayer(system));
  });

  test.each(cases.filter((one) => one.system === system))(
    'from $wayIn, with the app $appState, a payment that is $wayOut leads home',
    async ({ wayIn, wayOut, appState }) => {
      const way: WayIn = waysIn[wayIn];
      const end: WayOut = waysOut[wayOut];
      const { payer } = holder;
      await payer.control.clearRules();
      // The cases share one account, so only the growth of this list counts: with 3 payments
      // before and `paid: 1`, 4 are expected.
      const before = (await payer.payments()).length;
      await holder.begin(way, appStates[appState], end.payee ?? meera);
      await end.act(payer);
      await holder.goHome(end);
      await payer.control.clearRules();
      await holder.expectHomeAlone();
      holder.expectNothingPrivate();
      expect(await payer.payments()).toHaveLength(before + end.paid);
      if (way.isAskedFor) {
        // Passing the whole wait lets a late or second result arrive before the results are
        // compared.
        await payer.pass(ASKING_APP_WAITS);
      }
      // This also marks the case as in order. If a step above throws, the next `begin` restarts
      // the app.
      const results = holder.takeResults();
      if (way.isAskedFor && !end.result) {
        expect([[], ['SUCCESS']]).toContainEqual(results);
      } else {
        expect(results).toEqual(way.isAskedFor ? [end.result] : []);
      }
    },
  );

  test('a payment that opens without the app PIN doesn’t open the profile without it', async () => {
    const { payer } = holder;
    await holder.begin(waysIn['another app'], appStates['closed, with an app PIN'], meera);
    entryWays.notification.arrive(payer.phone, 'kavora://app/profile');
    await holder.unlock();
    await payer.see('Log out');
    holder.expectNothingPrivate();
  });
}
