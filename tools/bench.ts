/**
 * Times the built app (`npm run build:web`) in Chromium at a quarter of this machine's speed:
 * `npm run bench`. A start is compared with one of an empty app of the same libraries.
 */
import { readFile, readdir } from 'node:fs/promises';
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { gzipSync } from 'node:zlib';
import { chromium, type CDPSession, type Page } from '@playwright/test';
import { startBackend } from '../backend/startBackend.ts';
import { bundle } from './bundle.ts';
import { chromiumPath } from './chromiumPath.ts';

const SLOW_DOWN = 4;
const STARTS = 9;
const TAPS = 15;
const VISITS = 50;

declare global {
  interface Window {
    /** Milliseconds from the start of the page's loading until the text was painted. */
    paintedAt: (text: string) => Promise<number>;
  }
}

/**
 * A set ORIGIN is used as it is, and no backend is started. It must not end in a slash, because
 * `/app/` is appended.
 */
const appOrigin = process.env.ORIGIN ?? `http://localhost:${await startBackend(0)}`;
const emptyOrigin = await serveEmptyApp();
const browser = await chromium.launch({ executablePath: await chromiumPath() });
/**
 * `judge` sets it, and one miss keeps it true until the exit code is chosen.
 */
let hasMissed = false;

await timeStarts();
await timePages();
await weighBundle();
await browser.close();
// The server of the empty app still listens and would keep Node running, so the exit has to be
// explicit.
process.exit(hasMissed ? 1 : 0);

/**
 * The two apps take turns, so that a slow spell of the machine hits both. Medians of 900 ms and
 * 600 ms give 1.50, which still meets the aim.
 */
async function timeStarts(): Promise<void> {
  const app = await openPage();
  const empty = await openPage();
  // The first start signs in and fills the caches; an installed app has been started before.
  await startOf(app.page, `${appOrigin}/app/`, 'Sample pages');
  await startOf(empty.page, emptyOrigin, 'Empty page');
  const appStarts: number[] = [];
  const emptyStarts: number[] = [];
  for (let start = 0; start < STARTS; start += 1) {
    appStarts.push(await startOf(app.page, `${appOrigin}/app/`, 'Sample pages'));
    emptyStarts.push(await startOf(empty.page, emptyOrigin, 'Empty page'));
  }
  await app.page.context().close();
  await empty.page.context().close();
  const [own, least] = [median(appStarts), median(emptyStarts)];
  console.log(`start to first page: ${ms(own)}, empty app ${ms(least)}`);
  judge('start, times the empty app', own / least, 1.5);
}

async function timePages(): Promise<void> {
  const { page, devTools } = await openPage();
  await startOf(page, `${appOrigin}/app/`, 'Sample pages');

  const taps: number[] = [];
  for (let tap = 0; tap < TAPS + 2; tap += 1) {
    const time = await tapTo(page, 'First page', 'Page one');
    await back(page);
    // The first visits fetch the page and the code of its views.
    if (tap >= 2) {
      taps.push(time);
    }
  }
  judge('tap to a cached page, ms', median(taps), 100);

  const draws: number[] = [];
  for (let visit = 0; visit < TAPS; visit += 1) {
    draws.push(await recordToPainted(page, 'Sixty widgets', 'Widget 1'));
    await back(page);
  }
  judge('page of 60 widgets, from its record to painted, ms', median(draws.slice(1)), 150);

  const heap: number[] = [];
  for (let visit = 1; visit <= VISITS; visit += 1) {
    // Ten matches are clicked in turn: visits 1 and 11 both take match 0. By visit 20 each had its
    // first visit, so what that loads is already in the first reading.
    const entry = page.getByText(/^Sample /).nth((visit - 1) % 10);
    await entry.click();
    await page.waitForTimeout(300);
    await back(page);
    if (visit === 20 || visit === VISITS) {
      heap.push(await heapSize(devTools));
    }
  }
  // `VISITS` has to stay above 20. Otherwise the loop takes only one reading, `at50` is NaN and
  // the aim counts as missed.
  const [at20 = NaN, at50 = NaN] = heap;
  console.log(`memory after 20 pages ${mb(at20)}, after ${VISITS} pages ${mb(at50)}`);
  judge('memory growth from page 20 to 50, %', (at50 / at20 - 1) * 100, 2);
}

async function openPage(): Promise<{ page: Page; devTools: CDPSession }> {
  const context = await browser.newContext({
    viewport: { width: 360, height: 780 },
    hasTouch: true,
    isMobile: true,
  });
  // The script runs in each new document before the page's own scripts, so `paintedAt` is there
  // again after every navigation. It can't use variables of this module.
  await context.addInitScript(() => {
    window.paintedAt = (text) =>
      new Promise((resolve) => {
        const look = () => {
          // The whole text has to match. An element under `display: none` has no boxes and doesn't
          // count.
          const isShown = [...document.querySelectorAll('[dir=auto]')].some(
            (view) => view.textContent === text && view.getClientRects().length > 0,
          );
          // A text found in one frame is reported in the next, once the first has been painted.
          // There is no time limit: a text that never appears keeps the promise pending.
          requestAnimationFrame(() => (isShown ? resolve(performance.now()) : look()));
        };
        look();
      });
  });
  const page = await context.newPage();
  const devTools = await context.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOW_DOWN });
  return { page, devTools };
}

async function startOf(page: Page, address: string, text: string): Promise<number> {
  await page.goto('about:blank');
  // Waiting only for the commit lets the search for the text begin while the page loads. After the
  // load event the text might have been there for a while. `performance.now()` counts from the
  // start of the navigation, so nothing is subtracted.
  await page.goto(address, { waitUntil: 'commit' });
  return page.evaluate((wanted) => window.paintedAt(wanted), text);
}

/** Presses the entry from inside the page, so that only the app's own time counts. */
async function tapTo(page: Page, entry: string, text: string): Promise<number> {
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

async function recordToPainted(page: Page, entry: string, text: string): Promise<number> {
  // Old entries have to go before the click, so that the first `/page/fetch` entry belongs to this
  // visit. An answer that ended at 5,200 ms and a text painted at 5,320 ms give 120 ms. Without a
  // request the result is NaN.
  await page.evaluate(() => performance.clearResourceTimings());
  await page.getByText(entry, { exact: true }).last().click();
  return page.evaluate(async (wanted) => {
    const painted = await window.paintedAt(wanted);
    const [answer] = performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.endsWith('/page/fetch')) as PerformanceResourceTiming[];
    return painted - (answer?.responseEnd ?? NaN);
  }, text);
}

async function back(page: Page): Promise<void> {
  await page.evaluate(() => window.phone.pressBack());
  // `paintedAt` accepts a text of any page that still has boxes, so the page just left needs time
  // to go before the next measurement.
  await page.waitForTimeout(400);
}

async function heapSize(devTools: CDPSession): Promise<number> {
  await devTools.send('HeapProfiler.collectGarbage');
  const { usedSize } = (await devTools.send('Runtime.getHeapUsage')) as { usedSize: number };
  return usedSize;
}

async function weighBundle(): Promise<void> {
  const folder = new URL('../dist/web/app/', import.meta.url);
  const html = await readFile(new URL('index.html', folder), 'utf8');
  const scripts = new URL('_expo/static/js/web/', folder);
  const sizes = await Promise.all(
    (await readdir(scripts)).map(async (name) => {
      // A script counts as loaded at the start if its name occurs in `index.html`.
      const content = await readFile(new URL(name, scripts));
      return { isFirst: html.includes(name), size: content.length, sent: gzipSync(content).length };
    }),
  );
  const sum = (key: 'size' | 'sent', isFirst?: boolean) =>
    mb(sizes.reduce((all, one) => all + (!isFirst || one.isFirst ? one[key] : 0), 0));
  console.log(
    `web bundle: ${sum('size', true)} at the start (${sum('sent', true)} compressed), ` +
      `${sum('size')} in ${sizes.length} parts`,
  );
}

async function serveEmptyApp(): Promise<string> {
  const script = await bundle('tools/benchEmptyApp.tsx');
  const html =
    '<!doctype html><style>html,body,#root{height:100%}#root{display:flex}</style>' +
    '<body><div id="root"></div><script src="/app.js" defer></script>';
  const server = createServer((request, response) => {
    const isScript = request.url === '/app.js';
    response.setHeader('content-type', isScript ? 'text/javascript' : 'text/html');
    if (isScript) {
      response.setHeader('cache-control', 'public, max-age=31536000, immutable');
    }
    response.end(isScript ? script : html);
  }).listen(0, '127.0.0.1');
  // Port 0 lets the system choose a free port, which is known only once the server listens.
  await once(server, 'listening');
  return `http://localhost:${(server.address() as AddressInfo).port}/`;
}

function judge(name: string, value: number, aim: number): void {
  // NaN fails this comparison, so a missing measurement counts as a miss.
  const isMet = value <= aim;
  hasMissed ||= !isMet;
  console.log(`${isMet ? '✓' : '✗'} ${name}: ${value.toFixed(2)} (aim: ${aim} or less)`);
}

function median(values: readonly number[]): number {
  // Sorts a copy by number, because the default order compares texts. Of 9 values it takes the
  // fifth; of 14 the eighth, the higher of the middle two.
  return [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN;
}

function ms(value: number): string {
  return `${value.toFixed(0)} ms`;
}

function mb(bytes: number): string {
  return `${(bytes / 1_000_000).toFixed(2)} MB`;
}
