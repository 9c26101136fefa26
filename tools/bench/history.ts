/** Times the history of a user who has 20,000 payments, all of them stored. */
import { chromium, type BrowserContext, type Page } from '@playwright/test';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createControl } from '../../backend/control/createControl.ts';
import { chromiumPath } from '../chromiumPath.ts';
import {
  heapSize,
  judge,
  mb,
  median,
  ms,
  openPageIn,
  phoneScreen,
  slowDown,
  startOf,
  tapTo,
  type SlowPage,
} from './page.ts';

const PAYMENTS = 20_200;
const TAPS = 7;
const SEARCHES = 11;
/** Points in a second. */
const SPEED = 19_000;
const ROW_HEIGHT = 76;

const lastText = {
  home: 'Mobile',
  history: 'City Power',
  /** Further down in the whole history. */
  common: 'City Music',
  rare: 'Zubin Xerxes',
};

export async function timeHistory(appOrigin: string): Promise<void> {
  const folder = await mkdtemp(join(tmpdir(), 'history-'));
  const address = `${appOrigin}/app/`;
  const context = await openProfile(folder);
  const slow = await openPageIn(context);
  await fillLedger(slow, appOrigin);
  await timeTab(slow.page, address);
  await timeSearch(slow.page);
  await countEmptyFrames(slow.page);
  await context.close();

  // As for all pages: with the compiler off.
  const withoutCompiler = await openProfile(folder, [
    '--js-flags=--no-opt --no-maglev --no-sparkplug',
  ]);
  await weighRows(await openPageIn(withoutCompiler), address);
  await withoutCompiler.close();
  await rm(folder, { recursive: true });
}

/** Private windows write about twenty times slower than a profile on disk. */
async function openProfile(folder: string, args: string[] = []): Promise<BrowserContext> {
  const executablePath = await chromiumPath();
  return chromium.launchPersistentContext(folder, { executablePath, args, ...phoneScreen });
}

/** The phone brings the payments itself, as soon as the history is open. */
async function fillLedger({ page, devTools }: SlowPage, appOrigin: string): Promise<void> {
  await slowDown(devTools, 1);
  const control = createControl(appOrigin);
  // Others may have paid before, or have asked for money: such a request moves the rest of home down.
  await control.reset();
  // The home page by itself also signs in.
  await startOf(page, `${appOrigin}/app/?page=/homepage&alone`, lastText.home);
  await control.changeLedger('20,000 payments');
  await startOf(page, `${appOrigin}/app/`, lastText.home);
  await page.evaluate(() =>
    window.phone.modules.TransactionLedgerModule.change({ sync: 'bringsAll' }),
  );
  await page.getByRole('tab', { name: 'History' }).click();
  while ((await page.evaluate(() => window.phone.countPayments())) < PAYMENTS) {
    await page.waitForTimeout(500);
  }
  await slowDown(devTools);
}

async function timeTab(page: Page, address: string): Promise<void> {
  const taps: number[] = [];
  for (let tap = 0; tap < TAPS; tap += 1) {
    await startOf(page, address, lastText.home);
    taps.push(await tapTo(page, 'History', lastText.history));
  }
  console.log(`very first tap on the history tab: ${ms(taps[0] ?? NaN)}`);
  judge('tap on the history tab until payments are painted, ms', median(taps), 400);
}

async function timeSearch(page: Page): Promise<void> {
  const times = { common: [] as number[], rare: [] as number[] };
  for (let search = 0; search < SEARCHES; search += 1) {
    times.common.push(await textToResult(page, 'i', lastText.common));
    times.rare.push(await textToResult(page, 'Zubin', lastText.rare));
  }
  judge('letter typed until what it finds is painted, ms', median(times.common), 200);
  judge('the same where one payment matches, ms', median(times.rare), 200);
}

/** The text comes at once, as from a keyboard that completes words. */
async function textToResult(page: Page, text: string, result: string): Promise<number> {
  await page.getByPlaceholder('Search by name or number').click();
  const time = await page.evaluate(
    async ([typed, wanted]) => {
      const start = performance.now();
      document.execCommand('insertText', false, typed);
      return (await window.paintedAt(wanted)) - start;
    },
    [text, result] as const,
  );
  await page.waitForTimeout(300);
  await page.evaluate(() => {
    document.execCommand('selectAll');
    document.execCommand('delete');
  });
  await page.waitForTimeout(700);
  return time;
}

async function countEmptyFrames(page: Page): Promise<void> {
  const { frames, empty } = await scrollDown(page, SPEED * 10);
  judge(`frames with an empty place, of ${frames} in a fast scroll`, empty, 0);
}

/** Counts the frames in which some place of the list shows neither a payment nor a month. */
function scrollDown(page: Page, distance: number): Promise<{ frames: number; empty: number }> {
  return page.evaluate(
    async ([length, speed]) => {
      const isScrolled = (view: Element) => getComputedStyle(view).overflowY === 'auto';
      let list = document.elementFromPoint(180, 400)!;
      while (!isScrolled(list)) {
        list = list.parentElement!;
      }
      const { top, bottom } = list.getBoundingClientRect();
      const isCovered = (y: number) => {
        const view = document.elementFromPoint(180, y);
        const row = view?.closest('[role=button],[role=heading]');
        // The bottom tabs float over the list.
        return !list.contains(view) || row?.checkVisibility({ opacityProperty: true });
      };
      const hasEmptyPlace = () => {
        for (let y = top + 5; y < bottom - 10; y += 20) {
          // Between months and payments there is a little room.
          if (!isCovered(y) && !isCovered(y + 10)) {
            return true;
          }
        }
        return false;
      };
      const from = list.scrollTop;
      const counted = { frames: 0, empty: 0 };
      let last = await new Promise(requestAnimationFrame);
      while (list.scrollTop < from + length) {
        const time = await new Promise(requestAnimationFrame);
        list.scrollTop += ((time - last) * speed) / 1000;
        last = time;
        counted.frames += 1;
        counted.empty += hasEmptyPlace() ? 1 : 0;
      }
      return counted;
    },
    [distance, SPEED] as const,
  );
}

/** What is held of payments that have been scrolled away. */
async function weighRows({ page, devTools }: SlowPage, address: string): Promise<void> {
  await slowDown(devTools, 1);
  await startOf(page, address, lastText.home);
  await tapTo(page, 'History', lastText.history);
  const weigh = async (rows: number) => {
    await scrollDown(page, rows * ROW_HEIGHT);
    await page.waitForTimeout(1000);
    const elements = await page.evaluate(() => document.querySelectorAll('*').length);
    return { elements, heap: await heapSize(page, devTools) };
  };
  const few = await weigh(200);
  const many = await weigh(4_800);
  console.log(`after 200 payments ${few.elements} elements, ${mb(few.heap)}`);
  judge('elements after 5,000 payments, times those after 200', many.elements / few.elements, 1.1);
  judge('memory after 5,000 payments, MB more', (many.heap - few.heap) / 1_000_000, 5);
}
