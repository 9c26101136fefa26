/**
 * `npm run bench:network` measures how much time the app adds to a call. In the browser it fetches
 * the same page of 100 KB alternately through the app's client and with a bare `fetch`. The
 * difference is the time for the request's headers, the middlewares and the store. The command
 * fails when an aim is missed.
 */
import { chromium } from '@playwright/test';
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { bundle } from '../bundle.ts';
import { chromiumPath } from '../chromiumPath.ts';
import { checkAim, measure, undisturbed } from './page.ts';

const RUNS = 300;
const WARM_UP = 50;

declare global {
  var fetchThroughApp: (pageUri: string) => Promise<void>;
}

const script = await bundle('tools/bench/networkApp.ts');
const answer = JSON.stringify({ RESPONSE: { pageData: { pageTitle: 'Bench' }, slots: slots() } });

const server = createServer((request, response) => {
  request.resume().on('end', () => {
    const isPage = request.method === 'GET';
    response.setHeader('content-type', isPage ? 'text/html' : 'application/json');
    response.end(isPage ? '<!doctype html>' : answer);
  });
}).listen(0, '127.0.0.1');
await once(server, 'listening');
const { port } = server.address() as AddressInfo;

const browser = await chromium.launch({ executablePath: await chromiumPath() });
const page = await browser.newPage();
await page.goto(`http://localhost:${port}/`);
await page.evaluate((backendPort) => Object.assign(globalThis, { backendPort }), port);
await page.addScriptTag({ content: script });

await measure(timeCalls);
await browser.close();
server.close();

async function timeCalls(): Promise<void> {
  const times = await page.evaluate(
    async ([warmUp, runs]) => {
      const bare = async (pageUri: string) => {
        const response = await fetch('/api/qzt/1/page/fetch', {
          method: 'POST',
          body: JSON.stringify({ pageUri }),
        });
        await response.json();
      };
      const time = async (run: (pageUri: string) => Promise<void>) => {
        const start = performance.now();
        await run('/bench');
        return performance.now() - start;
      };
      const measured: { bare: number; app: number }[] = [];
      for (let run = 0; run < warmUp + runs; run += 1) {
        measured.push({ bare: await time(bare), app: await time(fetchThroughApp) });
      }
      return measured.slice(warmUp);
    },
    [WARM_UP, RUNS] as const,
  );
  const bare = undisturbed(times.map((time) => time.bare));
  const app = undisturbed(times.map((time) => time.app));
  console.log(`bare fetch of 100 KB: ${bare.toFixed(1)} ms, through the app: ${app.toFixed(1)} ms`);
  checkAim('page of 100 KB through the app, times a bare fetch', app / bare, 1.5);
}

/** The slots of a page that is as varied as a real one. */
function slots(): unknown[] {
  return Array.from({ length: 130 }, (_, index) => ({
    slotType: 'WIDGET',
    elementId: `row-${index}`,
    dataId: `row-${index}-1`,
    layoutParams: { margin: '0,0,16,16', backgroundColor: '#FFFFFF' },
    widget: {
      type: 'RICH_TEXT_TITLE',
      tracking: { ck: `row-${index}`, position: index },
      data: {
        orientation: 'PORTRAIT',
        renderableComponents: ['Paid to Asha Rao', 'Yesterday, 18:05', '₹ 1,250.00'].map(
          (text) => ({
            value: {
              type: 'RichTextValue',
              text,
              styles: [{ startIndex: 0, endIndex: text.length, fontWeight: 'medium' }],
            },
            action: { type: 'NAVIGATION', url: `/txn/details_v2?id=${index}`, params: {} },
          }),
        ),
      },
    },
  }));
}
