/** Times the choice of a recharge among 600 plans. */
import type { Browser, Page } from '@playwright/test';
import {
  checkAim,
  loadPage,
  longestTaskToEnd,
  undisturbed,
  ms,
  openPage,
  press,
  timeKey,
} from './page.ts';

const DIGITS = 31;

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
  await timeDigits(page);
  // Each plan has this letter in its description, so all of them are listed.
  await field.fill('a');
  await page.waitForTimeout(1000);
  checkAim(
    'longest task while 600 plans are scrolled to their end, ms',
    await longestTaskToEnd(page),
    120,
  );
  await page.context().close();
}

async function timeDigits(page: Page): Promise<void> {
  const times: number[] = [];
  for (let digit = 0; digit < DIGITS; digit += 1) {
    times.push(await timeKey(page, '5', lastText.found));
    await page.keyboard.press('Backspace');
    await page.evaluate((wanted) => window.paintedAt(wanted), lastText.plans);
    // People press keys at random moments between two frames.
    await page.waitForTimeout(300 + Math.random() * 40);
  }
  const [first = NaN, ...later] = times;
  console.log(`first digit typed among 600 plans: ${ms(first)}`);
  checkAim(
    'digit typed in the search of 600 plans until its results are painted, ms',
    undisturbed(later),
    100,
  );
}
