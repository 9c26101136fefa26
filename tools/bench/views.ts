/**
 * `npm run bench:views` compares the app's views with the plain ones of React Native. In the
 * browser it alternately draws a page of sixty mixed views from server records, and the same page
 * written by hand. Both come from the built app (`npm run build:web`), or from the server that
 * ORIGIN names.
 */
import { chromium, type Page } from '@playwright/test';
import { startBackend } from '../../backend/startBackend.ts';
import { chromiumPath } from '../chromiumPath.ts';
import { median } from './page.ts';

const RUNS = 200;
const WARM_UP = 30;

/** One drawing of the page, in milliseconds since the button was pressed. */
interface Drawing {
  /** When React's first commit ended. */
  drawn: number;
  /** When the last commit ended. React Native's own images need a second commit. */
  complete: number;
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

const fromRecords: Drawing[] = [];
const byHand: Drawing[] = [];
for (let run = 0; run < WARM_UP + RUNS; run += 1) {
  const drawings = [await draw(page, 'From records'), await draw(page, 'By hand')] as const;
  if (run >= WARM_UP) {
    fromRecords.push(drawings[0]);
    byHand.push(drawings[1]);
  }
}
await browser.close();

report('from records', fromRecords);
report('by hand', byHand);
const [drawn, complete] = (['drawn', 'complete'] as const).map((moment) =>
  (usual(fromRecords, moment) / usual(byHand, moment)).toFixed(2),
);
console.log(`ratio: ${drawn} drawn (aim: 1.5 or less), ${complete} complete`);
process.exit();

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
    const times = window.commitTimes.map((time) => time - start);
    return { drawn: times[0] ?? NaN, complete: times.at(-1) ?? NaN, commits: times.length };
  }, name);
}

function report(name: string, drawings: Drawing[]): void {
  const [drawn, complete] = [usual(drawings, 'drawn'), usual(drawings, 'complete')];
  const commits = Math.max(...drawings.map((drawing) => drawing.commits));
  console.log(
    `${name}: drawn in ${drawn.toFixed(1)} ms, complete in ${complete.toFixed(1)} ms, ` +
      `${commits} commit(s)`,
  );
}

function usual(drawings: Drawing[], moment: 'drawn' | 'complete'): number {
  return median(drawings.map((drawing) => drawing[moment]));
}
