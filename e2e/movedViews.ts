import type { Page } from '@playwright/test';
import { expect } from './fixtures.ts';
import { untilDrawn } from './page.ts';
import { slowTimers } from './slowTimers.ts';

declare global {
  interface Window {
    /** The start of the HTML of each view that has moved although nobody has touched the page. */
    moved: string[];
  }
}

interface LayoutShift extends PerformanceEntry {
  sources?: { node?: Element }[];
}

/** Notes the views that move by themselves in every page that is opened from now on. */
export async function watchMoves(page: Page): Promise<void> {
  // With timers in time, carousels would turn during the test.
  await page.addInitScript(slowTimers, 1000);
  await page.addInitScript(() => {
    window.moved = [];
    new PerformanceObserver((list) => {
      const moved = (list.getEntries() as LayoutShift[]).flatMap(({ sources = [] }) => sources);
      // The empty document loses its margin before the app is there.
      const inApp = moved.filter(({ node }) => node !== document.body);
      window.moved.push(...inApp.map(({ node }) => node?.outerHTML.slice(0, 200) ?? 'gone'));
    }).observe({ type: 'layout-shift', buffered: true });
  });
}

/** The views that have moved by the time that all pictures have been drawn. */
export async function movedViews(page: Page): Promise<string[]> {
  await expect
    .poll(() => page.evaluate(() => [...document.images].every(({ complete }) => complete)))
    .toBe(true);
  await untilDrawn(page);
  return page.evaluate(() => window.moved);
}
