/**
 * `npm run bench` times the built app (`npm run build:web`) in Chromium, which is slowed down to the
 * same speed on every machine. The start of the app is compared with the start of `appByHand.tsx`,
 * which draws the same page without the server's records. The command fails when an aim is missed.
 */
import { createAdaptorServer } from '@hono/node-server';
import { chromium, type Page } from '@playwright/test';
import { Hono } from 'hono';
import { once } from 'node:events';
import { readFile, readdir } from 'node:fs/promises';
import type { AddressInfo } from 'node:net';
import { gzipSync } from 'node:zlib';
import type { BackendEnv } from '../../backend/BackendState.ts';
import { createControl } from '../../backend/control/createControl.ts';
import { serveApp } from '../../backend/serveApp.ts';
import { startBackend } from '../../backend/startBackend.ts';
import { bundle } from '../bundle.ts';
import { chromiumPath } from '../chromiumPath.ts';
import { timeContacts } from './contacts.ts';
import { timeHistory } from './history.ts';
import { countLeftObjects } from './memory.ts';
import {
  checkAim,
  goBack,
  loadPage,
  longestTaskToEnd,
  mb,
  measure,
  measuredSince,
  undisturbed,
  ms,
  openPage,
  press,
  timeKey,
  timeTap,
} from './page.ts';
import { timePlans } from './plans.ts';

const STARTS = 7;
/** Starts that aren't counted. They fill the caches and let the browser cache the compiled code. */
const WARM_UP = 3;
const TAPS = 11;
const LETTERS = 60;
const PAYMENTS = 7;
/** By how many milliseconds each picture is delayed. */
const PICTURE_TIME = 1500;

/**
 * The lowest text at the left edge of each page's first screen. Once it is painted, the rest of the
 * screen is painted too.
 */
const lastText = {
  home: 'Mobile',
  samples: 'Widgets',
  widgets: 'Offer 1',
  bills: 'Your bank may ask for your UPI PIN. Never share it with anyone.',
  weeks: '₹440 to Meera',
  form: 'Many boxes',
  accounts: 'ICICI Bank XX2001',
  amount: 'Pay ₹500',
  payees: 'Changing Times',
  payment: 'Payment in process',
  request: 'Ravi Menon asks for ₹250',
};

declare global {
  interface Window {
    /** Milliseconds from each key press until its letter could be seen. */
    typed: number[];
  }
}

const appOrigin = process.env.ORIGIN ?? `http://localhost:${await startBackend(0)}`;
const byHandOrigin = await serveAppByHand();
const browser = await chromium.launch({ executablePath: await chromiumPath() });

/** The address that opens the app with this page alone, without its launch and bottom tabs. */
const aloneAt = (url: string) => `${appOrigin}/app/?page=${url}&alone`;

for (const take of [
  timeStarts,
  timePages,
  timeWidgets,
  timePinPage,
  timeScans,
  timePushes,
  timeTyping,
  timeAmount,
  timePayment,
  () => timeContacts(browser, appOrigin),
  () => timePlans(browser, appOrigin),
  () => countLeftObjects(browser, appOrigin),
]) {
  await measure(take);
}
await browser.close();
await timeHistory(appOrigin);
await measureBundle();
process.exit();

async function timeStarts(): Promise<void> {
  const { page } = await openPage(browser);
  const { page: other } = await openPage(browser);
  // This address also signs the user in.
  await loadPage(page, aloneAt('/homepage'), lastText.home);
  const home: number[] = [];
  const byHand: number[] = [];
  for (let start = 0; start < WARM_UP + STARTS; start += 1) {
    // The two take turns, so that other work of the machine slows both alike.
    home.push(await loadPage(page, `${appOrigin}/app/`, lastText.home));
    byHand.push(await loadPage(other, byHandOrigin, lastText.home));
  }
  await page.context().close();
  await other.context().close();
  const [ofHome, ofByHand] = [home, byHand].map((all) => undisturbed(all.slice(WARM_UP)));
  checkAim('start until home is painted, ms', ofHome!, 850);
  checkAim('start until home is painted, times the same page by hand', ofHome! / ofByHand!, 3.4);
}

async function timePages(): Promise<void> {
  const { page } = await openPage(browser);
  await loadPage(page, aloneAt('/dev/start'), lastText.samples);

  const taps: number[] = [];
  for (let tap = 0; tap < TAPS; tap += 1) {
    taps.push(await timeTap(page, 'Two pages', lastText.bills));
    await goBack(page);
  }
  const [firstTap = NaN, ...laterTaps] = taps;
  console.log(`tap to a page that was never opened: ${ms(firstTap)}`);
  checkAim('tap to a cached page, ms', undisturbed(laterTaps), 185);

  // Cached copies of the page expire at once, so each visit waits for a new record.
  const control = createControl(appOrigin);
  await control.addRule({ page: '/demo/long', pageData: { pageTTL: 0, hardTTL: 0 } });
  const draws: number[] = [];
  for (let visit = 0; visit < TAPS; visit += 1) {
    draws.push(await recordToPainted(page, 'Long page', lastText.weeks));
    await goBack(page);
  }
  await control.clearRules();
  checkAim('60 texts and cards, from their record to painted, ms', undisturbed(draws), 200);
}

/** Times a page that has each type of widget three times, not only texts and cards. */
async function timeWidgets(): Promise<void> {
  const { page } = await openPage(browser);
  const control = createControl(appOrigin);
  // Each visit waits for a new record.
  await control.addRule({ page: '/dev/widgets', pageData: { pageTTL: 0, hardTTL: 0 } });
  await page.route('**/images/**', async (route) => {
    await page.waitForTimeout(PICTURE_TIME);
    await route.continue();
  });
  const painted = await loadPage(page, aloneAt('/dev/widgets?all'), lastText.widgets);
  await page.waitForTimeout(2 * PICTURE_TIME);
  const shifts = await measuredSince(page, painted, 'layout-shift');
  const shift = shifts.reduce((sum, one) => sum + one, 0);
  checkAim('layout shift while 60 widgets get their pictures', shift, 0);
  await page.unrouteAll();

  await loadPage(page, aloneAt('/dev/start'), lastText.samples);
  const draws: number[] = [];
  for (let visit = 0; visit < TAPS; visit += 1) {
    draws.push(await recordToPainted(page, 'All widgets', lastText.widgets));
    await goBack(page);
  }
  await control.clearRules();
  checkAim('60 widgets of every type, from their record to painted, ms', undisturbed(draws), 280);

  await press(page, 'All widgets');
  await page.evaluate((wanted) => window.paintedAt(wanted), lastText.widgets);
  await page.waitForTimeout(1000);
  checkAim(
    'longest task while 60 widgets of every type are scrolled to their end, ms',
    await longestTaskToEnd(page),
    300,
  );
  await page.context().close();
}

async function timePinPage(): Promise<void> {
  const { page } = await openPage(browser);
  await loadPage(page, aloneAt('/upi/onboard/upi_accounts'), lastText.accounts);
  const taps: number[] = [];
  for (let tap = 0; tap < TAPS; tap += 1) {
    taps.push(await tapToPinPage(page));
    await goBack(page);
  }
  await page.context().close();
  const [firstTap = NaN, ...laterTaps] = taps;
  console.log(`first tap on "Check balance" to the NPCI library: ${ms(firstTap)}`);
  checkAim('tap on "Check balance" to the NPCI library, ms', undisturbed(laterTaps), 20);
}

/** The time until the NPCI library is asked for its page, and not until that page is open. */
async function tapToPinPage(page: Page): Promise<number> {
  const handle = await page.getByText('Check balance', { exact: true }).first().elementHandle();
  return page.evaluate(async (pressed) => {
    window.phone.callLog.length = 0;
    const asked = new Promise<number>((resolve) => {
      const stop = window.phone.whenChanged(() => {
        if (window.phone.callLog.at(-1)?.call === 'getCredentialInSameTask') {
          stop();
          resolve(performance.now());
        }
      });
    });
    const start = performance.now();
    (pressed as HTMLElement).click();
    return (await asked) - start;
  }, handle);
}

async function timeScans(): Promise<void> {
  const { page } = await openPage(browser);
  await loadPage(page, aloneAt('/homepage'), lastText.home);
  await loadPage(page, `${appOrigin}/app/`, lastText.home);
  const scans: number[] = [];
  for (let scan = 0; scan < TAPS; scan += 1) {
    scans.push(await scanToAmount(page));
    await goBack(page);
  }
  await page.context().close();
  const [firstScan = NaN, ...laterScans] = scans;
  console.log(`first code read until its amount page is painted: ${ms(firstScan)}`);
  checkAim('code read until its amount page is painted, ms', undisturbed(laterScans), 350);
}

/**
 * Shows a code to the camera of the home page, which opens when the app comes to the front. The time
 * that the browser needs to find the code isn't counted, because a phone's camera does that itself.
 */
function scanToAmount(page: Page): Promise<number> {
  return page.evaluate(async (amount) => {
    const { AppStateMonitor, QRScannerModule } = window.phone.modules;
    const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time));
    QRScannerModule.change({ inView: 'nothing' });
    while (QRScannerModule.state.liveCameras === 0) {
      AppStateMonitor.change({ place: 'background' });
      await pause(200);
      AppStateMonitor.change({ place: 'active' });
      await pause(1000);
    }
    // The app vibrates as soon as it gets the code.
    const read = new Promise<number>((resolve) => {
      navigator.vibrate = () => {
        resolve(performance.now());
        return true;
      };
    });
    QRScannerModule.change({ inView: 'code', code: 'upi://pay?pa=shop.acme@okbizaxis&am=500' });
    const start = await read;
    return (await window.paintedAt(amount)) - start;
  }, lastText.amount);
}

/** Times how long the sheet takes to appear after the phone has received the message. */
async function timePushes(): Promise<void> {
  const { page } = await openPage(browser);
  await loadPage(page, aloneAt('/homepage'), lastText.home);
  await loadPage(page, `${appOrigin}/app/`, lastText.home);
  const control = createControl(appOrigin);
  const [[token, to] = ['', '']] = Object.entries(await control.phoneOwners());
  const sheets: number[] = [];
  for (let push = 0; push < TAPS; push += 1) {
    const message = await control.push({ to, token, kind: 'Asks for money' });
    const time = await page.evaluate(
      async ([arrived, request]) => {
        const start = performance.now();
        window.phone.receivePush(arrived!);
        return (await window.paintedAt(request)) - start;
      },
      [message, lastText.request] as const,
    );
    sheets.push(time);
    await page.waitForTimeout(600);
    await goBack(page);
  }
  await page.context().close();
  const [firstSheet = NaN, ...laterSheets] = sheets;
  console.log(`first message that asks for money to its sheet: ${ms(firstSheet)}`);
  checkAim('message that asks for money to its sheet, ms', undisturbed(laterSheets), 320);
}

async function timeTyping(): Promise<void> {
  const [one, many] = [await openForm(1), await openForm(30)];
  // The forms take turns, so that other work of the machine slows both alike.
  for (let letter = 0; letter < LETTERS; letter += 1) {
    await typeLetter(one);
    await typeLetter(many);
  }
  const usual = async (page: Page) => undisturbed(await page.evaluate(() => window.typed));
  const [inOne, inMany] = [await usual(one), await usual(many)];
  await one.context().close();
  await many.context().close();
  checkAim('letter typed in a form of 30 text boxes, ms', inMany, 40);
  checkAim('letter typed in a form of 30 text boxes, times a form of one', inMany / inOne, 1.6);
}

async function openForm(count: number): Promise<Page> {
  const { page } = await openPage(browser);
  await loadPage(page, aloneAt(`/dev/forms/many?count=${count}`), lastText.form);
  await page.getByRole('textbox').first().focus();
  // The first letter isn't timed, because it also changes the form's button.
  await page.keyboard.press('a');
  await page.evaluate(() => {
    window.typed = [];
    let pressed = 0;
    addEventListener('keydown', ({ timeStamp }) => (pressed = timeStamp), true);
    addEventListener(
      'input',
      () =>
        requestAnimationFrame(() =>
          // The frame is painted before the next task.
          setTimeout(() => window.typed.push(performance.now() - pressed)),
        ),
      true,
    );
  });
  return page;
}

async function typeLetter(page: Page): Promise<void> {
  await page.keyboard.press('a');
  // People press keys at random moments between two frames.
  await page.waitForTimeout(80 + Math.random() * 40);
}

/** The user has ten accounts. After each digit the app decides again which of them can pay. */
async function timeAmount(): Promise<void> {
  const { page } = await openPage(browser);
  await loadPage(page, aloneAt('/dev/pay'), lastText.payees);
  const taps: number[] = [];
  for (let tap = 0; tap < TAPS; tap += 1) {
    taps.push(await tapToField(page, 'Meera Iyer'));
    await page.waitForTimeout(600);
    await goBack(page);
  }
  const [firstTap = NaN, ...laterTaps] = taps;
  console.log(`first tap on a payee until the field takes digits: ${ms(firstTap)}`);
  checkAim('tap on a payee until the field takes digits, ms', undisturbed(laterTaps), 220);

  await press(page, 'Meera Iyer');
  await page.waitForTimeout(1000);
  const digits: number[] = [];
  for (let digit = 0; digit < LETTERS; digit += 1) {
    const key = String((digit % 9) + 1);
    digits.push(await timeKey(page, key, `Pay ₹${key}`));
    await page.keyboard.press('Backspace');
    await page.waitForTimeout(80 + Math.random() * 40);
  }
  await page.context().close();
  checkAim('digit typed until "Pay" shows it, ms', undisturbed(digits), 50);
}

async function tapToField(page: Page, payee: string): Promise<number> {
  // The amount page also shows the payee's name while it slides away, so the first match is taken.
  const handle = await page.getByText(payee, { exact: true }).first().elementHandle();
  return page.evaluate(async (pressed) => {
    const focused = new Promise<number>((resolve, reject) => {
      addEventListener('focusin', ({ target }) => {
        if (target instanceof HTMLInputElement) {
          resolve(performance.now());
        }
      });
      setTimeout(() => reject(new Error('The amount field has no focus')), 30_000);
    });
    const start = performance.now();
    (pressed as HTMLElement).click();
    return (await focused) - start;
  }, handle);
}

/** Times how long the app takes to show the payment in process after the PIN has been entered. */
async function timePayment(): Promise<void> {
  const { page } = await openPage(browser);
  const submits: number[] = [];
  for (let payment = 0; payment < PAYMENTS; payment += 1) {
    await loadPage(page, aloneAt('/dev/pay'), lastText.payees);
    await tapToField(page, 'Meera Iyer');
    await page.keyboard.type('500');
    // Until this button names the account, "Pay" asks the user to choose one.
    await page.getByRole('button', { name: /^Pay from/ }).waitFor();
    await press(page, lastText.amount);
    await page.getByRole('dialog', { name: 'UPI PIN page' }).waitFor();
    submits.push(await submitToPayment(page));
  }
  await page.context().close();
  checkAim(
    '"Submit" on the PIN page until the payment is in process, ms',
    undisturbed(submits),
    105,
  );
}

function submitToPayment(page: Page): Promise<number> {
  return page.evaluate(async (payment) => {
    // People need a moment to type their PIN.
    await new Promise((resolve) => setTimeout(resolve, 1000));
    const start = performance.now();
    window.phone.modules.RiloUpiHandlerModule.state.pinPage?.submit(['123456']);
    return (await window.paintedAt(payment)) - start;
  }, lastText.payment);
}

async function recordToPainted(page: Page, entry: string, text: string): Promise<number> {
  await page.evaluate(() => performance.clearResourceTimings());
  await press(page, entry);
  return page.evaluate(async (wanted) => {
    const painted = await window.paintedAt(wanted);
    const [answer] = performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.endsWith('/page/fetch')) as PerformanceResourceTiming[];
    return painted - (answer?.responseEnd ?? NaN);
  }, text);
}

async function measureBundle(): Promise<void> {
  const folder = new URL('../../dist/web/app/', import.meta.url);
  const html = await readFile(new URL('index.html', folder), 'utf8');
  const scripts = new URL('_expo/static/js/web/', folder);
  const sizes = await Promise.all(
    (await readdir(scripts)).map(async (name) => {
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

/** Serves `appByHand.tsx`. Its fonts come from the built app. */
async function serveAppByHand(): Promise<string> {
  const script = await bundle('tools/bench/appByHand.tsx');
  const html =
    '<!doctype html><meta name="viewport" content="width=device-width">' +
    '<style>html,body,#root{height:100%;margin:0}#root{display:flex}</style>' +
    '<div id="root"></div><script src="/app.js" defer></script>';
  const site = new Hono<BackendEnv>();
  site.get('/app.js', (c) =>
    c.body(script, 200, {
      'content-type': 'text/javascript',
      'cache-control': 'public, max-age=31536000, immutable',
    }),
  );
  serveApp(site);
  site.get('*', (c) => c.html(html));
  const server = createAdaptorServer(site).listen(0, '127.0.0.1');
  await once(server, 'listening');
  return `http://localhost:${(server.address() as AddressInfo).port}/`;
}
