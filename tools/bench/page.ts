/** What the measurements of the built app share: a page at a quarter of this machine's speed, and aims. */
import type { Browser, BrowserContext, CDPSession, Page } from '@playwright/test';

const SLOW_DOWN = 4;

declare global {
  interface Window {
    /** Milliseconds from the start of the page's loading until a user could see the text. */
    paintedAt: (text: string) => Promise<number>;
    /** When the last key was pressed. */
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
    /** A new screen lies under one for a moment, which takes taps and hides nothing. */
    const isClearCover = (view: Element) =>
      !view.hasChildNodes() && getComputedStyle(view).backgroundColor === 'rgba(0, 0, 0, 0)';
    const isInSight = (view: Element) => {
      // Pages slide in from the right: the left edge of a text is the first that is seen of it.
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
            // The frame is painted before the next task. What the app has put off comes after it.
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

export async function startOf(page: Page, address: string, text: string): Promise<number> {
  await page.goto('about:blank');
  await page.goto(address, { waitUntil: 'commit' });
  const painted = await page.evaluate((wanted) => window.paintedAt(wanted), text);
  // People stay longer than a moment: let the app and the browser finish what they write.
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
  // The simulated phone notes what it is asked and told; a real one does not.
  await page.evaluate(() => {
    window.phone.callLog.length = 0;
    window.phone.events.length = 0;
  });
  // The second round frees what the first has only let go of.
  await devTools.send('HeapProfiler.collectGarbage');
  await page.waitForTimeout(50);
  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = (await devTools.send('Runtime.getHeapUsage')) as { usedSize: number };
  return usedSize;
}

export function judge(name: string, value: number, aim: number): void {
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

/** Presses the entry from inside the page, so that only the app's own time counts. */
export async function tapTo(page: Page, entry: string, text: string): Promise<number> {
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

/** From the press of a key until a text can be seen that wasn't there. */
export async function keyTo(page: Page, key: string, text: string): Promise<number> {
  // Keys go first in a browser: the page has to look out before, else the first frame is missed.
  const seen = await page.evaluateHandle((wanted) => ({ at: window.paintedAt(wanted) }), text);
  await page.keyboard.press(key);
  return seen.evaluate(async ({ at }) => (await at) - window.pressedAt);
}

/** How large each shift was, or how long each task of 50 ms or more. */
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
      // The browser hands over what it has kept in a task of its own.
      await new Promise((resolve) => setTimeout(resolve, 200));
      observer.disconnect();
      return found
        .filter(({ startTime }) => startTime >= from)
        .map(({ value, duration }) => value ?? duration);
    },
    [start, type] as const,
  );
}
