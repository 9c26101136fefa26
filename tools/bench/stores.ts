/**
 * `npm run bench:stores` times how the built app (`npm run build:web`) reads and writes its ledger
 * and its contacts. Chromium is slowed down as in `npm run bench`, except for SQLite, which
 * runs in a worker. The command fails when an aim is missed.
 */
import { chromium } from '@playwright/test';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startBackend } from '../../backend/startBackend.ts';
import { chromiumPath } from '../chromiumPath.ts';
import { checkAim, measure, slowDown, undisturbed, type SlowPage } from './page.ts';

const RUNS = 21;

type Work = Exclude<keyof Window['measured'], `fill${string}`>;

const address = `http://localhost:${await startBackend(0)}/app/?page=/txn/history_v3&alone&stores`;
const folder = await mkdtemp(join(tmpdir(), 'stores-'));

const few = await openLedger(2_000);
const many = await openLedger(20_000);
await measure(async () => {
  const [ofFew = NaN, ofMany = NaN] = await timeWork('readPayments', [few, many]);
  checkAim('first 20 of 20,000 payments read, ms', ofMany, 14);
  checkAim('first 20 of 20,000 payments read, times those of 2,000', ofMany / ofFew, 1.3);
});
await few.page.context().close();

const works: [name: string, work: Work, aim: number][] = [
  ['first 20 of 2,000 recharges read, ms', 'readRecharges', 15],
  ['49 payments written beside 20,000, ms', 'writeAnswer', 75],
  ['49 payments written until the newest is painted, ms', 'paintAnswer', 350],
  ['one payment written until it is painted, ms', 'paintPayment', 130],
  ["3,000 contacts from the phone's answer into the state, ms", 'loadContacts', 20],
  ['300 of 3,000 contacts read who can be invited, ms', 'readInvitable', 16],
];
for (const [name, work, aim] of works) {
  await measure(async () => {
    const [time = NaN] = await timeWork(work, [many]);
    checkAim(name, time, aim);
  });
}
await many.page.context().close();
await rm(folder, { recursive: true });
process.exit();

/**
 * Opens the app with the given number of payments, of which one in ten is a recharge, and 3,000
 * contacts.
 */
async function openLedger(size: number): Promise<SlowPage> {
  // A profile on disk is used because the database writes about twenty times slower in a private
  // window.
  const browser = await chromium.launchPersistentContext(join(folder, String(size)), {
    executablePath: await chromiumPath(),
    viewport: { width: 360, height: 780 },
  });
  const page = await browser.newPage();
  await page.goto(address);
  await page.waitForFunction(() => 'measured' in window);
  await page.evaluate((count) => window.measured.fillLedger(count), size);
  await page.evaluate(() => window.measured.fillContacts(3_000, 300));
  // Offline, the list can't ask the server for more payments during the measurement.
  await page.evaluate(() => window.phone.modules.Connectivity.change({ network: 'offline' }));
  const devTools = await browser.newCDPSession(page);
  await slowDown(devTools);
  return { page, devTools };
}

/** Returns the time for each ledger. */
async function timeWork(work: Work, ledgers: SlowPage[]): Promise<number[]> {
  const times = ledgers.map((): number[] => []);
  for (let run = 0; run < RUNS; run += 1) {
    // The ledgers take turns, so that other work of the machine slows both alike.
    for (const [index, { page }] of ledgers.entries()) {
      times[index]?.push(await page.evaluate((chosen) => window.measured[chosen](), work));
      // The page gets time to draw what was written. The next run then begins at a random moment
      // between two frames.
      await page.waitForTimeout(350 + Math.random() * 20);
    }
  }
  return times.map(undisturbed);
}
