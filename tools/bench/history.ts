/** Times the history of a user who has 20,000 payments, all of them stored on the phone. */
import { chromium, type BrowserContext, type Page } from '@playwright/test';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createControl } from '../../backend/control/createControl.ts';
import { chromiumPath } from '../chromiumPath.ts';
import {
  checkAim,
  heapSize,
  loadPage,
  mb,
  median,
  ms,
  openPageIn,
  phoneScreen,
  slowDown,
  timeTap,
  type SlowPage,
} from './page.ts';

const PAYMENTS = 20_200;
const TAPS = 7;
const SEARCHES = 11;
/** Scrolling speed in points per second. */
const SPEED = 19_000;
const ROW_HEIGHT = 76;

const lastText = {
  /** With so many payments, home suggests more people, which moves what is below out of sight. */
  home: 'Bills and recharges',
  history: 'City Power',
  /**
   * A payment that the search brings to the first screen. In the whole history it is further down.
   */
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

  // Memory is measured without the optimizing compilers, whose code would look like a leak.
  const withoutCompiler = await openProfile(folder, [
    '--js-flags=--no-opt --no-maglev --no-sparkplug',
  ]);
  await measureRows(await openPageIn(withoutCompiler), address);
  await withoutCompiler.close();
  await rm(folder, { recursive: true });
}

/** A profile on disk is used because private windows write about twenty times slower. */
async function openProfile(folder: string, args: string[] = []): Promise<BrowserContext> {
  const executablePath = await chromiumPath();
  return chromium.launchPersistentContext(folder, { executablePath, args, ...phoneScreen });
}

/** Has the simulated phone store all payments, which it does when the history is opened. */
async function fillLedger({ page, devTools }: SlowPage, appOrigin: string): Promise<void> {
  await slowDown(devTools, 1);
  const control = createControl(appOrigin);
  // Earlier measurements may have left requests for money, which would move the rest of home down.
  await control.reset();
  // This address also signs the user in.
  await loadPage(page, `${appOrigin}/app/?page=/homepage&alone`, lastText.home);
  await control.changeLedger('20,000 payments');
  await loadPage(page, `${appOrigin}/app/`, lastText.home);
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
    await loadPage(page, address, lastText.home);
    taps.push(await timeTap(page, 'History', lastText.history));
  }
  console.log(`very first tap on the history tab: ${ms(taps[0] ?? NaN)}`);
  checkAim('tap on the history tab until payments are painted, ms', median(taps), 400);
}

async function timeSearch(page: Page): Promise<void> {
  const times = { common: [] as number[], rare: [] as number[] };
  for (let search = 0; search < SEARCHES; search += 1) {
    times.common.push(await textToResult(page, 'i', lastText.common));
    times.rare.push(await textToResult(page, 'Zubin', lastText.rare));
  }
  checkAim('letter typed until what it finds is painted, ms', median(times.common), 200);
  checkAim('the same where one payment matches, ms', median(times.rare), 200);
}

/** Enters the whole text at once, like a keyboard that completes words. */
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
  checkAim(`frames with an empty place, of ${frames} in a fast scroll`, empty, 0);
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
        // Where the bottom tabs cover the list, it can't look empty.
        return !list.contains(view) || row?.checkVisibility({ opacityProperty: true });
      };
      const hasEmptyPlace = () => {
        for (let y = top + 5; y < bottom - 10; y += 20) {
          // Small gaps between months and payments are part of the design.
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

/** Measures how many elements and how much memory remain of payments that were scrolled away. */
async function measureRows({ page, devTools }: SlowPage, address: string): Promise<void> {
  await slowDown(devTools, 1);
  await loadPage(page, address, lastText.home);
  await timeTap(page, 'History', lastText.history);
  const measure = async (rows: number) => {
    await scrollDown(page, rows * ROW_HEIGHT);
    await page.waitForTimeout(1000);
    const elements = await page.evaluate(() => document.querySelectorAll('*').length);
    return { elements, heap: await heapSize(page, devTools) };
  };
  const few = await measure(200);
  const many = await measure(4_800);
  console.log(`after 200 payments ${few.elements} elements, ${mb(few.heap)}`);
  checkAim(
    'elements after 5,000 payments, times those after 200',
    many.elements / few.elements,
    1.1,
  );
  checkAim('memory after 5,000 payments, MB more', (many.heap - few.heap) / 1_000_000, 5);
}
