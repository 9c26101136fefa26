/**
 * `npm run bench:views` compares the app's views with the plain ones of React Native. In the
 * browser it alternately draws a page of sixty mixed views from server records, and the same page
 * written by hand. Both come from the built app (`npm run build:web`), or from the server that
 * ORIGIN names. The command fails when an aim is missed.
 */
import { chromium, type Page } from '@playwright/test';
import { startBackend } from '../../backend/startBackend.ts';
import { chromiumPath } from '../chromiumPath.ts';
import { checkAim, measure, undisturbed } from './page.ts';

const RUNS = 200;
const WARM_UP = 30;

/** One drawing of the page. */
interface Drawing {
  /** Milliseconds from the press of the button until React's first commit ended. */
  time: number;
  commits: number;
}

declare global {
  interface Window {
    commitTimes: number[];
  }
}

const origin = process.env.ORIGIN ?? `http://localhost:${await startBackend(0)}`;
const browser = await chromium.launch({ executablePath: await chromiumPath() });
const page = await browser.newPage({ viewport: { width: 360, height: 780 } });
await page.addInitScript(() => {
  // React Native draws an image again at some moment after it has loaded. Here no image ever loads.
  Object.assign(window, { Image: Object });
  window.commitTimes = [];
  // React reports its commits to the developer tools, even in a release build.
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onScheduleFiberRoot: () => undefined,
      onCommitFiberRoot: () => window.commitTimes.push(performance.now()),
      onCommitFiberUnmount: () => undefined,
      onPostCommitFiberRoot: () => undefined,
    },
  });
});
await page.goto(`${origin}/app/?gallery=benchmark`, { waitUntil: 'networkidle' });

await measure(timeViews);
await browser.close();
process.exit();

async function timeViews(): Promise<void> {
  const fromRecords: Drawing[] = [];
  const byHand: Drawing[] = [];
  for (let run = 0; run < WARM_UP + RUNS; run += 1) {
    const drawings = [await draw(page, 'From records'), await draw(page, 'By hand')] as const;
    if (run >= WARM_UP) {
      fromRecords.push(drawings[0]);
      byHand.push(drawings[1]);
    }
  }
  const [records, hand] = [fromRecords, byHand].map((all) =>
    undisturbed(all.map(({ time }) => time)),
  );
  console.log(
    `60 views drawn from records: ${records!.toFixed(1)} ms, by hand: ${hand!.toFixed(1)} ms`,
  );
  checkAim('60 views drawn from records, times the same by hand', records! / hand!, 1.5);
  checkAim(
    'commits until React has drawn 60 views from records',
    Math.max(...fromRecords.map(({ commits }) => commits)),
    1,
  );
}

/** Removes the last drawing, draws the page again and waits for all commits that follow. */
function draw(inPage: Page, name: string): Promise<Drawing> {
  return inPage.evaluate(async (wanted) => {
    const button = (text: string) =>
      [...document.querySelectorAll<HTMLElement>('[role=button]')].find(
        ({ textContent }) => textContent === text,
      );
    const frames = async (count: number) => {
      for (let frame = 0; frame < count; frame += 1) {
        await new Promise(requestAnimationFrame);
      }
    };
    button('Empty')?.click();
    await frames(2);
    window.commitTimes = [];
    const start = performance.now();
    button(wanted)?.click();
    await frames(3);
    const [first = NaN] = window.commitTimes;
    return { time: first - start, commits: window.commitTimes.length };
  }, name);
}
