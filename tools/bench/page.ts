/**
 * Functions that the measurements of the built app share: opening a page at a quarter of this
 * machine's speed, timing what a user does there, and comparing the result with an aim.
 */
import type { Browser, BrowserContext, CDPSession, Page } from '@playwright/test';

const SLOW_DOWN = 4;

declare global {
  interface Window {
    /** Resolves once the text is visible, with the milliseconds since the page began to load. */
    paintedAt: (text: string) => Promise<number>;
    /** When the last key was pressed, in milliseconds since the page began to load. */
    pressedAt: number;
  }
}

export interface SlowPage {
  page: Page;
  devTools: CDPSession;
}

export const phoneScreen = {
  viewport: { width: 360, height: 780 },
  hasTouch: true,
  isMobile: true,
};

export async function openPage(browser: Browser): Promise<SlowPage> {
  return openPageIn(await browser.newContext(phoneScreen));
}

export async function openPageIn(context: BrowserContext): Promise<SlowPage> {
  await context.addInitScript(() => {
    /** For a moment, a transparent view covers each new screen to catch taps. It hides nothing. */
    const isClearCover = (view: Element) =>
      !view.hasChildNodes() && getComputedStyle(view).backgroundColor === 'rgba(0, 0, 0, 0)';
    const isInSight = (view: Element) => {
      // Pages slide in from the right, so the left edge of a text comes into view first.
      const { x, y, height } = view.getBoundingClientRect();
      const layers = document.elementsFromPoint(x + 1, y + height / 2);
      return (
        view.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
        view.contains(layers.find((layer) => !isClearCover(layer)) ?? null)
      );
    };
    window.paintedAt = (text) =>
      new Promise((resolve, reject) => {
        const end = performance.now() + 30_000;
        const look = () => {
          const views = [...document.querySelectorAll('[dir=auto]')];
          if (views.some((view) => view.textContent === text && isInSight(view))) {
            // The frame is painted before the next task. This one has a high priority, so that it
            // runs before any work that the app has postponed.
            resolve(scheduler.postTask(() => performance.now(), { priority: 'user-blocking' }));
          } else if (performance.now() > end) {
            reject(new Error(`"${text}" is not on the first screen`));
          } else {
            requestAnimationFrame(look);
          }
        };
        requestAnimationFrame(look);
      });
    addEventListener('keydown', ({ timeStamp }) => (window.pressedAt = timeStamp), true);
  });
  const page = await context.newPage();
  const devTools = await context.newCDPSession(page);
  await slowDown(devTools);
  return { page, devTools };
}

export async function slowDown(devTools: CDPSession, rate = SLOW_DOWN): Promise<void> {
  await devTools.send('Emulation.setCPUThrottlingRate', { rate });
}

/** Loads a page and returns after how many milliseconds the text was painted. */
export async function loadPage(page: Page, address: string, text: string): Promise<number> {
  await page.goto('about:blank');
  await page.goto(address, { waitUntil: 'commit' });
  const painted = await page.evaluate((wanted) => window.paintedAt(wanted), text);
  // Real users stay for a while, so the app and the browser get time to finish their writes.
  await page.waitForTimeout(600);
  return painted;
}

export async function press(page: Page, entry: string): Promise<void> {
  await page.getByText(entry, { exact: true }).last().click();
}

export async function goBack(page: Page): Promise<void> {
  await page.evaluate(() => window.phone.pressBack());
  await page.waitForTimeout(400);
}

export async function heapSize(page: Page, devTools: CDPSession): Promise<number> {
  // The simulated phone logs all calls and events. A real phone doesn't, so they mustn't count.
  await page.evaluate(() => {
    window.phone.callLog.length = 0;
    window.phone.events.length = 0;
  });
  // Some objects are only freed by a second garbage collection.
  await devTools.send('HeapProfiler.collectGarbage');
  await page.waitForTimeout(50);
  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = (await devTools.send('Runtime.getHeapUsage')) as { usedSize: number };
  return usedSize;
}

export function checkAim(name: string, value: number, aim: number): void {
  const isMet = value <= aim;
  if (!isMet) {
    process.exitCode = 1;
  }
  console.log(`${isMet ? '✓' : '✗'} ${name}: ${value.toFixed(2)} (aim: ${aim} or less)`);
}

export function median(values: readonly number[]): number {
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN;
}

export function ms(value: number): string {
  return `${value.toFixed(0)} ms`;
}

export function mb(bytes: number): string {
  return `${(bytes / 1_000_000).toFixed(2)} MB`;
}

/**
 * Taps an entry and returns how long it takes until the text is painted. The tap is made inside the
 * page, so that the time of the browser's remote control isn't counted.
 */
export async function timeTap(page: Page, entry: string, text: string): Promise<number> {
  const handle = await page.getByText(entry, { exact: true }).last().elementHandle();
  return page.evaluate(
    async ([pressed, wanted]) => {
      const start = performance.now();
      (pressed as HTMLElement).click();
      return (await window.paintedAt(wanted as string)) - start;
    },
    [handle, text] as const,
  );
}

/**
 * Presses a key and returns how long it takes until the text is painted. It mustn't be visible
 * before.
 */
export async function timeKey(page: Page, key: string, text: string): Promise<number> {
  // The page has to watch for the text before the key is pressed. Otherwise it would miss the first
  // frame, because browsers handle keys before other tasks.
  const seen = await page.evaluateHandle((wanted) => ({ at: window.paintedAt(wanted) }), text);
  await page.keyboard.press(key);
  return seen.evaluate(async ({ at }) => (await at) - window.pressedAt);
}

/** The size of each layout shift since `start`, or the duration of each task of 50 ms or more. */
export function measuredSince(
  page: Page,
  start: number,
  type: 'layout-shift' | 'longtask',
): Promise<number[]> {
  return page.evaluate(
    async ([from, wanted]) => {
      const found: (PerformanceEntry & { value?: number })[] = [];
      const observer = new PerformanceObserver((list) => found.push(...list.getEntries()));
      observer.observe({ type: wanted, buffered: true });
      // The browser delivers the buffered entries in a later task.
      await new Promise((resolve) => setTimeout(resolve, 200));
      observer.disconnect();
      return found
        .filter(({ startTime }) => startTime >= from)
        .map(({ value, duration }) => value ?? duration);
    },
    [start, type] as const,
  );
}
