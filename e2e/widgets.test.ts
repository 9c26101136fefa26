import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';
import { slowTimers } from './slowTimers.ts';
import { dragFinger } from './touch.ts';

/** How often the backend was asked for the page. */
async function fetchesOf(control: BackendControl, url: string): Promise<number> {
  const requests = await control.requests();
  return requests.filter(({ body }) => (body as { pageUri?: string })?.pageUri === url).length;
}

const pressBack = (page: Page) => page.evaluate(() => window.phone.pressBack());

test('a carousel turns by a swipe, lets the page scroll, and opens by a tap', async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 480 });
  await page.goto('/app/?page=/dev/widgets/left-aligned');
  const offer = page.getByRole('button', { name: 'Offer 1' }).first();
  const shared = page.getByRole('button', { name: 'Share this offer' });
  await expect(offer).toBeInViewport({ ratio: 1 });
  const { y = 0 } = (await offer.boundingBox()) ?? {};

  await dragFinger(page, { x: 200, y: y + 50 }, { y: -80 });
  await expect.poll(async () => (await offer.boundingBox())?.y).toBeLessThan(y - 50);
  await dragFinger(page, { x: 250, y: y + 20 }, { x: -180 });
  await expect(shared).toBeInViewport({ ratio: 0.8 });
  await dragFinger(page, { x: 100, y: y + 20 }, { x: 180 });
  await expect(offer).toBeInViewport({ ratio: 0.8 });
  await expect(page.getByText('Bill paid')).toBeHidden();

  await offer.tap();
  await expect(page.getByText('Bill paid')).toBeInViewport();
});

test('an offer is shared with its picture, as often as somebody asks for it', async ({ page }) => {
  const sheet = page.getByRole('dialog', { name: 'Share sheet' });
  const offer = page.getByRole('button', { name: 'Share this offer' });
  async function shareTwice() {
    for (let times = 0; times < 2; times += 1) {
      await offer.press('Enter');
      await expect(sheet.getByAltText('Picture')).toBeVisible();
      await sheet.getByRole('button', { name: 'Close' }).click();
      await expect(sheet).toBeHidden();
    }
  }
  await page.goto('/app/?page=/dev/widgets/banner');
  await shareTwice();
  await page.goto('/app/?page=/dev/widgets/left-aligned');
  await page.getByRole('button', { name: 'Offer 1' }).first().press('ArrowRight');
  await expect(offer).toBeFocused();
  await shareTwice();
});

test('nothing moves when code and pictures of a page arrive late', async ({ page }) => {
  await page.addInitScript(slowTimers, 1000);
  let files = 0;
  await page.route('**/_expo/static/js/**', async (route) => {
    files += 1;
    await page.waitForTimeout((files % 4) * 100);
    await route.continue();
  });
  const { promise: arrival, resolve: letArrive } = Promise.withResolvers<void>();
  await page.route('**/images/**', async (route) => {
    await arrival;
    await route.continue();
  });
  await page.addInitScript(() => {
    window.moved = [];
    new PerformanceObserver((list) => {
      const moved = (list.getEntries() as LayoutShift[]).flatMap(({ sources = [] }) => sources);
      // The empty document loses its margin before the app is there.
      const inApp = moved.filter(({ node }) => node !== document.body);
      window.moved.push(...inApp.map(({ node }) => node?.outerHTML.slice(0, 200) ?? 'gone'));
    }).observe({ type: 'layout-shift', buffered: true });
  });
  await page.goto('/app/?page=/dev/widgets?all');
  await expect(page.getByText('Offer 1')).toBeVisible();
  letArrive();
  await expect
    .poll(() => page.evaluate(() => [...document.images].every(({ complete }) => complete)))
    .toBe(true);
  // The browser tells of a shift after its frame.
  await page.waitForTimeout(500);
  expect(await page.evaluate(() => window.moved)).toEqual([]);
});

declare global {
  interface Window {
    /** What has moved by itself. */
    moved: string[];
  }
}

interface LayoutShift extends PerformanceEntry {
  sources?: { node?: Element }[];
}

test('a setting stays as it was switched, unless the server refuses', async ({ page }) => {
  await page.goto('/app/?page=/dev/cards');
  const [accepted, refused] = [
    page.getByRole('switch', { name: 'Autopay' }),
    page.getByRole('switch', { name: 'Refused' }),
  ];
  await accepted.click();
  await refused.click();
  await expect(refused).not.toBeChecked();
  await expect(refused).toBeChecked();
  await expect(accepted).not.toBeChecked();
});

test('a list brings more as its page is scrolled, also after a failure, and nothing twice', async ({
  page,
  control,
}) => {
  await control.addRule({ action: 'DEV__MORE', status: 500, times: 1 });
  await page.goto('/app/?page=/dev/widgets/payments-by-month');
  await expect(page.getByText('1 June, page 1', { exact: true })).toBeVisible();
  await page.mouse.move(180, 400);
  // Up and down again, since a list only tells once that it has been read.
  await expect(async () => {
    await page.mouse.wheel(0, -3000);
    await page.waitForTimeout(300);
    await page.mouse.wheel(0, 3000);
    await expect(page.getByText('12 April, page 3')).toBeAttached({ timeout: 2000 });
  }).toPass();
  for (const month of ['June', 'May', 'April']) {
    await expect(page.getByText(month, { exact: true })).toHaveCount(1);
  }
  await expect(page.getByText(/^1 May,/)).toHaveCount(2);
});

test('the button below the accounts of a new user comes and goes with them', async ({ page }) => {
  await page.goto('/app/?page=/upi/onboard/link_upi_accounts');
  const goOn = page.getByRole('button', { name: 'Continue' });
  await expect(goOn).toBeInViewport();
  await page.getByText('State Bank of India XX1001').click();
  await expect(page.getByText('Bank accounts')).toBeInViewport();
  await expect(goOn).toBeHidden();
  await pressBack(page);
  await expect(goOn).toBeInViewport();
});

test('the arrow of a card that stands in for accounts is a part of it', async ({ page }) => {
  await page.goto('/app/?page=/dev/widgets/accounts');
  await page
    .getByRole('button', { name: 'No answer, try again' })
    .first()
    .click({ position: { x: 290, y: 24 } });
  await expect(page.getByText('Bill paid')).toBeInViewport();
});

test('a permission that was refused leads to the settings, and once given, on', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/widgets/permissions');
  const allow = page.getByRole('button', { name: 'Allow' });
  const settings = page.getByText(/^To grant permissions, go to your Device settings/);
  const sms = 'android.permission.SEND_SMS';
  await expect(page.getByText('Done')).toHaveCount(1);
  await page.evaluate(
    (name) => window.phone.modules.Permissions.change({ answers: { [name]: 'denied' } }),
    sms,
  );
  await allow.click();
  await expect(allow).toBeEnabled();
  for (let times = 0; times < 2; times += 1) {
    await allow.click();
    await expect(settings).toBeInViewport();
    await pressBack(page);
    await expect(settings).toBeHidden();
  }
  await page.evaluate((name) => {
    const { Permissions } = window.phone.modules;
    Permissions.change({ results: { ...Permissions.state.results, [name]: 'granted' } });
  }, sms);
  await allow.click();
  await expect(page.getByText('Verify your number')).toBeInViewport();
  await pressBack(page);
  await expect(allow).toBeHidden();
});

test('an announcement that has ended is asked for once, and never from under another page', async ({
  page,
  control,
}) => {
  const url = '/dev/widgets/announcement';
  const count = page.getByText(/^Ends in/);
  await page.clock.install();
  await page.goto(`/app/?page=${url}`);
  await expect(count).toHaveText(/^Ends in {2}00m : 1\ds$/);
  await page.clock.runFor(20_000);
  await expect.poll(() => fetchesOf(control, url)).toBe(2);
  await expect(count).toHaveText(/^Ends in {2}00m : 1\ds$/);

  await page.getByText('Two pages').click();
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  await page.clock.runFor(30_000);
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  expect(await fetchesOf(control, url)).toBe(2);
  await pressBack(page);
  await expect(count).toBeInViewport();
  await expect.poll(() => fetchesOf(control, url)).toBe(3);
});
