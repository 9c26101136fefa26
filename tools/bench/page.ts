/**
 * Functions that the measurements of the built app share: opening a page in a browser that runs at
 * the same slow speed on every machine, timing what a user does there, and comparing the result with
 * an aim.
 */
import {
  chromium,
  type Browser,
  type BrowserContext,
  type CDPSession,
  type Page,
} from '@playwright/test';
import { chromiumPath } from '../chromiumPath.ts';

/** The browser is slowed down until `timeFixedWork` takes this many milliseconds. */
const WORK_TIME = 8.5;
/** In points per second. Android limits lists to this speed after a swipe. */
const SPEED = 8_000;

declare global {
  interface Window {
    /** Resolves once the text is visible, with the milliseconds since the page began to load. */
    paintedAt: (text: string) => Promise<number>;
    /** When the last key was pressed, in milliseconds since the page began to load. */
    pressedAt: number;
    /**
     * Scrolls the list in the middle of the screen down, either by the given distance or until it
     * has stopped growing. Calls the function in each frame.
     */
    scrollDown: (distance?: number, onFrame?: (list: Element) => void) => Promise<void>;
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
  await context.addInitScript((speed) => {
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
    window.scrollDown = async (distance = Infinity, onFrame = () => {}) => {
      let list = document.elementFromPoint(180, 400)!;
      while (
        getComputedStyle(list).overflowY !== 'auto' ||
        list.scrollHeight === list.clientHeight
      ) {
        list = list.parentElement!;
      }
      const end = list.scrollTop + distance;
      let last = await new Promise(requestAnimationFrame);
      let movedAt = last;
      // Lists add rows while they are scrolled, so one that rests for a second is complete.
      while (list.scrollTop < end && last - movedAt < 1000) {
        const time = await new Promise(requestAnimationFrame);
        const before = list.scrollTop;
        list.scrollTop += ((time - last) * speed) / 1000;
        last = time;
        movedAt = list.scrollTop > before ? time : movedAt;
        onFrame(list);
      }
    };
    addEventListener('keydown', ({ timeStamp }) => (window.pressedAt = timeStamp), true);
  }, SPEED);
  const page = await context.newPage();
  const devTools = await context.newCDPSession(page);
  await slowDown(devTools);
  return { page, devTools };
}

let slowRate: Promise<number> | undefined;

/** Slows the page down to the common speed. With the rate 1, it gets this machine's full speed. */
export async function slowDown(devTools: CDPSession, rate?: number): Promise<void> {
  await devTools.send('Emulation.setCPUThrottlingRate', {
    rate: rate ?? (await (slowRate ??= findSlowRate())),
  });
}

async function findSlowRate(): Promise<number> {
  const browser = await chromium.launch({ executablePath: await chromiumPath() });
  const page = await browser.newPage();
  const rate = WORK_TIME / (await page.evaluate(timeFixedWork));
  await browser.close();
  console.log(`the browser runs ${rate.toFixed(1)} times slower than this machine can`);
  return Math.max(1, rate);
}

/** The least time that this machine needs to write 20,000 small records as text. */
function timeFixedWork(): number {
  let least = Infinity;
  const end = performance.now() + 5000;
  while (performance.now() < end) {
    const start = performance.now();
    for (let index = 0; index < 20_000; index += 1) {
      JSON.stringify({ index, payee: { name: `Payee ${index}`, amount: index % 7 } });
    }
    least = Math.min(least, performance.now() - start);
  }
  return least;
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

/**
 * Counts the objects in the page's memory. Unlike the size of the memory, their number doesn't grow
 * with the code that the browser compiles over time.
 */
export async function countObjects({ page, devTools }: SlowPage): Promise<number> {
  // The simulated phone logs all calls and events. A real phone doesn't, so they mustn't count.
  await page.evaluate(() => {
    window.phone.callLog.length = 0;
    window.phone.events.length = 0;
  });
  // Some objects are only freed by a second garbage collection.
  await devTools.send('HeapProfiler.collectGarbage');
  await page.waitForTimeout(50);
  await devTools.send('HeapProfiler.collectGarbage');
  const objectGroup = 'counted';
  const { result: prototype } = await devTools.send('Runtime.evaluate', {
    expression: 'Object.prototype',
    objectGroup,
  });
  const { objects } = await devTools.send('Runtime.queryObjects', {
    prototypeObjectId: prototype.objectId!,
    objectGroup,
  });
  const { result: count } = await devTools.send('Runtime.callFunctionOn', {
    objectId: objects.objectId!,
    functionDeclaration: 'function () { return this.length; }',
  });
  await devTools.send('Runtime.releaseObjectGroup', { objectGroup });
  return count.value as number;
}

let isAimMissed = false;

/**
 * Takes a measurement, and repeats it up to twice if it misses an aim. Other work of the machine
 * passes, but a slower app misses its aim each time.
 */
export async function measure(take: () => Promise<void>): Promise<void> {
  const { exitCode } = process;
  for (let triesLeft = 2; ; triesLeft -= 1) {
    isAimMissed = false;
    await take();
    if (!isAimMissed || triesLeft === 0) {
      return;
    }
    process.exitCode = exitCode;
    console.log('An aim was missed, so this is measured again:');
  }
}

export function checkAim(name: string, value: number, aim: number): void {
  const isMet = value <= aim;
  if (!isMet) {
    isAimMissed = true;
    process.exitCode = 1;
  }
  console.log(
    `${isMet ? '✓' : '✗'} ${name}: ${Number(value.toPrecision(3))} (aim: ${aim} or less)`,
  );
}

/**
 * The time of a run that was hardly disturbed. Other work of the machine only makes runs slower, so
 * this is the time that a quarter of them stayed below.
 */
export function undisturbed(times: readonly number[]): number {
  return [...times].sort((a, b) => a - b)[Math.floor(times.length / 4)] ?? NaN;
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

/** Scrolls the list in the middle of the screen to its end. Returns the longest task on the way. */
export async function longestTaskToEnd(page: Page): Promise<number> {
  const start = await page.evaluate(() => performance.now());
  await page.evaluate(() => window.scrollDown());
  return Math.max(0, ...(await measuredSince(page, start, 'longtask')));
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
