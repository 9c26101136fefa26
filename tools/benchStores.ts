/**
 * Times the stores of the built app (`npm run build:web`) in Chromium at a quarter of this machine's
 * speed: `npm run bench:stores`. SQLite runs in a worker, which browsers don't slow down. Ends with an
 * error when an aim is missed.
 */
import { chromium, type CDPSession, type Page } from '@playwright/test';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startBackend } from '../backend/startBackend.ts';
import { chromiumPath } from './chromiumPath.ts';

const SLOW_DOWN = 4;
const RUNS = 31;

interface Ledger {
  page: Page;
  devTools: CDPSession;
}
type Work = Exclude<keyof Window['measured'], 'fillLedger'>;

const address = `http://localhost:${await startBackend(0)}/app/?stores&alone`;
const folder = await mkdtemp(join(tmpdir(), 'stores-'));
let hasMissed = false;

const [few, many] = [await openLedger(2_000), await openLedger(20_000)];
const [newestOfFew = NaN, newestOfMany = NaN] = await usualTimes('readPayments', few, many);
judge('a page of 20 payments, ms', newestOfMany, 25);
judge('the same, times one from a tenth of the payments', newestOfMany / newestOfFew, 1.3);
await judgeWork('a page of 20 recharges, ms', 'readRecharges', 40);
await judgeWork('an answer of 49 payments written, ms', 'writeAnswer', 100);
await judgeWork('from there until its newest one is painted, ms', 'paintAnswer', 50);
await Promise.all([few, many].map((ledger) => setSpeed(ledger, 1)));
await judgeWork('the same at full speed, frames', 'framesToAnswer', 1);
await Promise.all([few, many].map(({ page }) => page.context().close()));
await rm(folder, { recursive: true });
process.exit(hasMissed ? 1 : 0);

/** Opens the app with so many payments, one in ten a recharge. */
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
  const ledger = { page, devTools: await browser.newCDPSession(page) };
  await setSpeed(ledger, SLOW_DOWN);
  return ledger;
}

async function setSpeed({ devTools }: Ledger, rate: number): Promise<void> {
  await devTools.send('Emulation.setCPUThrottlingRate', { rate });
}

async function judgeWork(name: string, work: Work, aim: number): Promise<void> {
  const [ofFew = NaN, ofMany = NaN] = await usualTimes(work, few, many);
  judge(`${name}, with 2,000 stored`, ofFew, aim);
  judge(`${name}, with 20,000 stored`, ofMany, aim);
}

/** By turns, so that whatever else the machine does slows all pages. */
async function usualTimes(work: Work, ...ledgers: Ledger[]): Promise<number[]> {
  const times = ledgers.map((): number[] => []);
  for (let run = 0; run < RUNS; run += 1) {
    for (const [index, { page }] of ledgers.entries()) {
      times[index]?.push(await page.evaluate((name) => window.measured[name](), work));
      // At any moment between two frames.
      await page.waitForTimeout(20 + Math.random() * 20);
    }
  }
  return times.map(median);
}

function judge(name: string, value: number, aim: number): void {
  const isMet = value <= aim;
  hasMissed ||= !isMet;
  console.log(`${isMet ? '✓' : '✗'} ${name}: ${value.toFixed(2)} (aim: ${aim} or less)`);
}

function median(values: readonly number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN;
}
