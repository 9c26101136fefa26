/** Times the choice of a recharge among 600 plans. */
import type { Browser, Page } from '@playwright/test';
import { checkAim, loadPage, measuredSince, median, ms, openPage, press, timeKey } from './page.ts';

const LETTERS = 31;
/** Scrolling speed in points per second. */
const SPEED = 19_000;

const lastText = {
  entries: 'Balance, money and auto-load',
  plans: '₹199',
  /** A plan that typing the digit finds. */
  found: '₹479',
};

export async function timePlans(browser: Browser, appOrigin: string): Promise<void> {
  const { page } = await openPage(browser);
  await loadPage(page, `${appOrigin}/app/?page=/dev/recharge&alone`, lastText.entries);
  await press(page, '600 plans');
  const field = page.getByPlaceholder('Search by amount or validity');
  await field.click();
  await page.evaluate((wanted) => window.paintedAt(wanted), lastText.plans);
  await page.waitForTimeout(1000);
  await timeLetters(page);
  // Each plan has this letter in its description, so all of them are listed.
  await field.fill('a');
  await page.waitForTimeout(1000);
  await timeScroll(page);
  await page.context().close();
}

async function timeLetters(page: Page): Promise<void> {
  const times: number[] = [];
  for (let letter = 0; letter < LETTERS; letter += 1) {
    times.push(await timeKey(page, '5', lastText.found));
    await page.keyboard.press('Backspace');
    await page.evaluate((wanted) => window.paintedAt(wanted), lastText.plans);
    // People press keys at random moments between two frames.
    await page.waitForTimeout(300 + Math.random() * 40);
  }
  const [first = NaN, ...later] = times;
  console.log(`first letter typed among 600 plans: ${ms(first)}`);
  checkAim('letter typed until the plans that it finds are painted, ms', median(later), 100);
}

async function timeScroll(page: Page): Promise<void> {
  const start = await page.evaluate(() => performance.now());
  const length = await scrollToEnd(page);
  const tasks = await measuredSince(page, start, 'longtask');
  console.log(`600 plans are ${length} points long`);
  checkAim('longest task while they are scrolled to their end, ms', Math.max(0, ...tasks), 200);
}

/** Returns the length of the whole list in points. */
function scrollToEnd(page: Page): Promise<number> {
  return page.evaluate(async (speed) => {
    let list = document.elementFromPoint(180, 400)!;
    while (getComputedStyle(list).overflowY !== 'auto') {
      list = list.parentElement!;
    }
    let last = await new Promise(requestAnimationFrame);
    while (list.scrollTop + list.clientHeight < list.scrollHeight - 1) {
      const time = await new Promise(requestAnimationFrame);
      list.scrollTop += ((time - last) * speed) / 1000;
      last = time;
    }
    return list.scrollHeight;
  }, SPEED);
}
