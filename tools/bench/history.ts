/** Times the history of a user who has 20,000 payments, all of them stored on the phone. */
import { chromium, type Page } from '@playwright/test';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createControl } from '../../backend/control/createControl.ts';
import { chromiumPath } from '../chromiumPath.ts';
import {
  checkAim,
  countObjects,
  loadPage,
  measure,
  undisturbed,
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
  // A profile on disk is used because private windows write about twenty times slower.
  const context = await chromium.launchPersistentContext(folder, {
    executablePath: await chromiumPath(),
    ...phoneScreen,
  });
  const slow = await openPageIn(context);
  await fillLedger(slow, appOrigin);
  await measure(() => timeTab(slow.page, address));
  await measure(() => timeSearch(slow.page));
  await measure(() => countEmptyFrames(slow.page));
  await measure(() => countWhatRemains(slow, address));
  await context.close();
  await rm(folder, { recursive: true });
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
  checkAim('tap on the history tab until payments are painted, ms', undisturbed(taps), 750);
}

async function timeSearch(page: Page): Promise<void> {
  const times = { common: [] as number[], rare: [] as number[] };
  for (let search = 0; search < SEARCHES; search += 1) {
    times.common.push(await textToResult(page, 'i', lastText.common));
    times.rare.push(await textToResult(page, 'Zubin', lastText.rare));
  }
  checkAim(
    'letter typed in the search of the history until its many results are painted, ms',
    undisturbed(times.common),
    280,
  );
  checkAim(
    'name entered in the search of the history until its only result is painted, ms',
    undisturbed(times.rare),
    280,
  );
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

/** Counts the frames in which some place of the list shows neither a payment nor a month. */
async function countEmptyFrames(page: Page): Promise<void> {
  const empty = await page.evaluate(async (distance) => {
    const isCovered = (list: Element, y: number) => {
      const view = document.elementFromPoint(180, y);
      const row = view?.closest('[role=button],[role=heading]');
      // Where the bottom tabs cover the list, it can't look empty.
      return !list.contains(view) || row?.checkVisibility({ opacityProperty: true });
    };
    const hasEmptyPlace = (list: Element) => {
      const { top, bottom } = list.getBoundingClientRect();
      // Few places are checked, because each check slows the list down. Payments are higher than
      // this step.
      for (let y = top + 5; y < bottom - 10; y += 60) {
        // Small gaps between months and payments are part of the design.
        if (!isCovered(list, y) && !isCovered(list, y + 10)) {
          return true;
        }
      }
      return false;
    };
    let count = 0;
    await window.scrollDown(distance, (list) => (count += hasEmptyPlace(list) ? 1 : 0));
    return count;
  }, 1_000 * ROW_HEIGHT);
  checkAim(
    'frames with an empty place while 1,000 payments are scrolled as fast as Android allows',
    empty,
    0,
  );
}

/** Counts the elements and objects that remain of payments that were scrolled away. */
async function countWhatRemains(slow: SlowPage, address: string): Promise<void> {
  const { page, devTools } = slow;
  await slowDown(devTools, 1);
  await loadPage(page, address, lastText.home);
  await timeTap(page, 'History', lastText.history);
  const countAfter = async (rows: number) => {
    await page.evaluate((distance) => window.scrollDown(distance), rows * ROW_HEIGHT);
    await page.waitForTimeout(1000);
    const elements = await page.evaluate(() => document.querySelectorAll('*').length);
    return { elements, objects: await countObjects(slow) };
  };
  const few = await countAfter(200);
  const many = await countAfter(1_800);
  checkAim(
    'elements after 2,000 payments were scrolled, times those after 200',
    many.elements / few.elements,
    1.1,
  );
  checkAim(
    'objects that each payment leaves in memory after it was scrolled away',
    (many.objects - few.objects) / 1_800,
    12,
  );
}
