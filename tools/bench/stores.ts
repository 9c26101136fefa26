/**
 * `npm run bench:stores` times how the built app (`npm run build:web`) reads and writes its ledger
 * and its contacts. Chromium is slowed down to a quarter of this machine's speed, except for
 * SQLite, which runs in a worker. The command fails when an aim is missed.
 */
import { chromium, type CDPSession, type Page } from '@playwright/test';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startBackend } from '../../backend/startBackend.ts';
import { chromiumPath } from '../chromiumPath.ts';
import { checkAim, median, slowDown } from './page.ts';

const RUNS = 31;

interface Ledger {
  size: number;
  page: Page;
  devTools: CDPSession;
}
type Work = Exclude<keyof Window['measured'], `fill${string}`>;

const address = `http://localhost:${await startBackend(0)}/app/?page=/txn/history_v3&alone&stores`;
const folder = await mkdtemp(join(tmpdir(), 'stores-'));

const ledgers = [await openLedger(2_000), await openLedger(20_000)];
const [ofFew = NaN, ofMany = NaN] = await checkWork(
  'a page of 20 payments, ms',
  'readPayments',
  25,
);
checkAim('the same, times one of a tenth of the payments', ofMany / ofFew, 1.3);
await checkWork('a page of 20 recharges, ms', 'readRecharges', 40);
await checkWork('an answer of 49 payments written, ms', 'writeAnswer', 100);
await checkWork('from there until its newest one is painted, ms', 'paintAnswer', 300);
await checkWork('the same of a single payment, ms', 'paintPayment', 100);
await checkWork('3,000 contacts of the phone into the state, ms', 'loadContacts', 30);
await checkWork('300 of them who can be invited, ms', 'readInvitable', 50);
await Promise.all(ledgers.map((ledger) => slowDown(ledger.devTools, 1)));
await checkWork('a payment painted at full speed, frames', 'framesToPayment', 1);
await Promise.all(ledgers.map(({ page }) => page.context().close()));
await rm(folder, { recursive: true });
process.exit();

/**
 * Opens the app with the given number of payments, of which one in ten is a recharge, and 3,000
 * contacts.
 */
async function openLedger(size: number): Promise<Ledger> {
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
  const ledger = { size, page, devTools: await browser.newCDPSession(page) };
  await slowDown(ledger.devTools);
  return ledger;
}

async function checkWork(name: string, work: Work, aim: number): Promise<number[]> {
  const times = ledgers.map((): number[] => []);
  for (let run = 0; run < RUNS; run += 1) {
    // The ledgers take turns, so that other work of the machine slows both alike.
    for (const [index, { page }] of ledgers.entries()) {
      times[index]?.push(await page.evaluate((chosen) => window.measured[chosen](), work));
      // The next run begins at a random moment between two frames.
      await page.waitForTimeout(20 + Math.random() * 20);
    }
  }
  return ledgers.map(({ size }, index) => {
    const usual = median(times[index] ?? []);
    checkAim(`${name}, ${size} payments stored`, usual, aim);
    return usual;
  });
}
