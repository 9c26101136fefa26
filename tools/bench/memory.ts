/** Opens and closes pages to see whether they leave anything in memory. */
import type { Browser } from '@playwright/test';
import { checkAim, countObjects, goBack, loadPage, openPage, press, slowDown } from './page.ts';

/**
 * Entries of the page `/dev/start`. None of their pages has a list inside a list, because
 * react-native-web never stops looking for the scroll view of the inner one.
 */
const entries = [
  'Two pages',
  'Long page',
  'Collapsible headers',
  'Design',
  'Answers',
  'Tabs of pages',
  'Receipts',
  'Short-lived page',
  'Broken widgets',
];

/** How often all pages are visited before the first count, and again before the second one. */
const ROUNDS = 2;

export async function countLeftObjects(browser: Browser, appOrigin: string): Promise<void> {
  const slow = await openPage(browser);
  const { page } = slow;
  await slowDown(slow.devTools, 1);
  await loadPage(page, `${appOrigin}/app/?page=/dev/start&alone`, 'Widgets');
  const countAfterVisits = async () => {
    for (let visit = 0; visit < ROUNDS * entries.length; visit += 1) {
      await press(page, entries[visit % entries.length]!);
      await page.waitForTimeout(200);
      await goBack(page);
    }
    // The last page is freed after it has slid out.
    await page.waitForTimeout(1000);
    return countObjects(slow);
  };
  // The first visits fill the caches.
  const before = await countAfterVisits();
  const left = (await countAfterVisits()) - before;
  await page.context().close();
  checkAim('objects that a visited page leaves in memory', left / (ROUNDS * entries.length), 10);
}
