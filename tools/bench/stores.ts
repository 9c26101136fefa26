/**
 * Times the stores of the built app (`npm run build:web`) in Chromium at a quarter of this machine's
 * speed: `npm run bench:stores`. SQLite runs in a worker, which browsers don't slow down. Ends with an
 * error when an aim is missed.
 */
import { chromium, type CDPSession, type Page } from '@playwright/test';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startBackend } from '../../backend/startBackend.ts';
import { chromiumPath } from '../chromiumPath.ts';

const SLOW_DOWN = 4;
const RUNS = 31;

interface Ledger {
  size: number;
  page: Page;
  devTools: CDPSession;
}
type Work = Exclude<keyof Window['measured'], `fill${string}`>;

const address = `http://localhost:${await startBackend(0)}/app/?page=/txn/history_v3&alone&stores`;
const folder = await mkdtemp(join(tmpdir(), 'stores-'));
let hasMissed = false;

const ledgers = [await openLedger(2_000), await openLedger(20_000)];
const [ofFew = NaN, ofMany = NaN] = await judgeWork(
  'a page of 20 payments, ms',
  'readPayments',
  25,
);
judge('the same, times one of a tenth of the payments', ofMany / ofFew, 1.3);
await judgeWork('a page of 20 recharges, ms', 'readRecharges', 40);
await judgeWork('an answer of 49 payments written, ms', 'writeAnswer', 100);
await judgeWork('from there until its newest one is painted, ms', 'paintAnswer', 300);
await judgeWork('the same of a single payment, ms', 'paintPayment', 100);
await judgeWork('3,000 contacts of the phone into the state, ms', 'loadContacts', 30);
await judgeWork('300 of them who can be invited, ms', 'readInvitable', 50);
await Promise.all(ledgers.map((ledger) => setSpeed(ledger, 1)));
await judgeWork('a payment painted at full speed, frames', 'framesToPayment', 1);
await Promise.all(ledgers.map(({ page }) => page.context().close()));
await rm(folder, { recursive: true });
process.exit(hasMissed ? 1 : 0);

/** Opens the app with so many payments, one in ten a recharge, and 3,000 contacts. */
async function openLedger(size: number): Promise<Ledger> {
  // Private windows write about twenty times slower than a profile on disk.
  const browser = await chromium.launchPersistentContext(join(folder, String(size)), {
    executablePath: await chromiumPath(),
    viewport: { width: 360, height: 780 },
  });
  const page = await browser.newPage();
  await page.goto(address);
  await page.waitForFunction(() => 'measured' in window);
  await page.evaluate((count) => window.measured.fillLedger(count), size);
  await page.evaluate(() => window.measured.fillContacts(3_000, 300));
  // The list is about to ask the server for more.
  await page.evaluate(() => window.phone.modules.Connectivity.change({ network: 'offline' }));
  const ledger = { size, page, devTools: await browser.newCDPSession(page) };
  await setSpeed(ledger, SLOW_DOWN);
  return ledger;
}

async function setSpeed({ devTools }: Ledger, rate: number): Promise<void> {
  await devTools.send('Emulation.setCPUThrottlingRate', { rate });
}

async function judgeWork(name: string, work: Work, aim: number): Promise<number[]> {
  const times = ledgers.map((): number[] => []);
  for (let run = 0; run < RUNS; run += 1) {
    // By turns, so that whatever else the machine does slows both.
    for (const [index, { page }] of ledgers.entries()) {
      times[index]?.push(await page.evaluate((chosen) => window.measured[chosen](), work));
      // At any moment between two frames.
      await page.waitForTimeout(20 + Math.random() * 20);
    }
  }
  return ledgers.map(({ size }, index) => {
    const usual = median(times[index] ?? []);
    judge(`${name}, ${size} payments stored`, usual, aim);
    return usual;
  });
}

function judge(name: string, value: number, aim: number): void {
  const isMet = value <= aim;
  hasMissed ||= !isMet;
  console.log(`${isMet ? '✓' : '✗'} ${name}: ${value.toFixed(2)} (aim: ${aim} or less)`);
}

function median(values: readonly number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN;
}
