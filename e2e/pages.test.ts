import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';
import { tapQuickly } from './touch.ts';

const startPage = (page: Page) => page.getByText('Every page that this server knows');
const pressBack = (page: Page) => page.evaluate(() => window.phone.pressBack());

function changeNetwork(page: Page, network: 'offline' | 'wifi') {
  return page.evaluate(
    (value) => window.phone.modules.Connectivity.change({ network: value }),
    network,
  );
}

/** How often the backend was asked for a page. */
async function fetchesOf(control: BackendControl, url: string): Promise<number> {
  const requests = await control.requests();
  return requests.filter(({ body }) => (body as { pageUri?: string })?.pageUri === url).length;
}

test('while a page comes, the one before it takes no taps', async ({ page }) => {
  await page.goto('/app/?page=/dev/recharge');
  await tapQuickly(page, ['Ravi Menon', 'UPI Lite']);
  await expect(page.getByText('Airtel, Karnataka').first()).toBeInViewport();
  await page.waitForTimeout(500);
  await pressBack(page);
  await expect(page.getByText('His plans')).toBeInViewport();
});

for (const system of ['android', 'ios']) {
  test(`taps lead from page to page, and back, on ${system}`, async ({ page, control }) => {
    await page.goto(`/app/?page=/dev/start&system=${system}`);
    await page.getByText('Two pages').click();
    await page.getByText('See your last bill').click();
    await expect(page.getByText('Bill paid')).toBeInViewport();
    await page.getByText('Show the receipt').click();
    await expect(page.getByText('Paid to City Power')).toBeInViewport();

    for (const title of ['Bill paid', 'Pay a bill', 'Every page that this server knows']) {
      await page.getByRole('button', { name: 'Back' }).last().click();
      await expect(page.getByText(title)).toBeInViewport();
    }
    const asked = ['/dev/start', '/demo/one', '/demo/two', '/demo/receipt?id=A7'];
    expect(await Promise.all(asked.map((url) => fetchesOf(control, url)))).toEqual([1, 1, 1, 1]);
  });
}

test('a page that was scrolled stays where it was', async ({ page }) => {
  await page.goto('/app/?page=/demo/long');
  const link = page.getByText('All payments of week 8', { exact: true });
  await expect(async () => {
    await page.mouse.move(180, 400);
    await page.mouse.wheel(0, 300);
    await expect(link).toBeInViewport({ timeout: 200 });
  }).toPass();
  await expect(page.getByText('Payments by week')).toBeInViewport();
  await link.click();
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  await pressBack(page);
  await expect(link).toBeInViewport();
});

test('a tab shows its own slots', async ({ page }) => {
  await page.goto('/app/?page=/demo/tabs');
  await expect(page.getByText('Kabir Sen')).toBeVisible();
  await page.getByText('Sent', { exact: true }).click();
  await expect(page.getByText('Meera Iyer')).toBeVisible();
  await expect(page.getByText('Kabir Sen')).toBeHidden();
});

test('a sheet stands over its page until it is closed', async ({ page }) => {
  const opener = page.getByText('Sheet', { exact: true });
  const question = page.getByText('Pay ₹350 to Meera?');
  const closings = [() => page.getByText('Not now').click(), () => pressBack(page)];
  await page.goto('/app/?page=/dev/start');
  for (const close of closings) {
    await opener.click();
    await expect(question).toBeInViewport();
    await expect(opener).toBeInViewport();
    await close();
    await expect(question).toBeHidden();
    await expect(opener).toBeInViewport();
  }
});

test('a pull at the top fetches the page again', async ({ page, control }) => {
  await page.goto('/app/?page=/demo/one');
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  await control.clearRequests();
  await expect(async () => {
    await page.mouse.move(180, 200);
    await page.mouse.down();
    await page.mouse.move(180, 450, { steps: 10 });
    await page.mouse.up();
    await expect.poll(() => fetchesOf(control, '/demo/one'), { timeout: 2000 }).toBeGreaterThan(0);
  }).toPass();
  await expect(page.getByText('Pay a bill')).toBeInViewport();
});

test('a header hides and shows what stands below it', async ({ page }) => {
  await page.goto('/app/?page=/demo/collapsible');
  const header = page.getByRole('button', { name: 'Wallet' });
  const content = page.getByText('₹420 for payments without a PIN');
  await expect(header).toBeVisible();
  await expect(content).toBeHidden();
  await header.click();
  await expect(content).toBeVisible();
  // While it slides in, presses don't count.
  await expect(async () => {
    await header.click();
    await expect(content).toBeHidden({ timeout: 1000 });
  }).toPass();
});

test('a widget that has no view or no data costs only itself', async ({ page }) => {
  await page.goto('/app/?page=/demo/faults');
  await expect(page.getByText('Three widgets below this line are broken.')).toBeVisible();
  await expect(page.getByText('The page goes on as if nothing had happened.')).toBeVisible();
});

test('a page that cannot be drawn can be asked for again', async ({ page, control }) => {
  await page.goto('/app/?page=/demo/throwing');
  const failure = page.getByText('Something went wrong');
  await expect(failure).toBeInViewport();
  const text = {
    type: 'RICH_TEXT_TITLE',
    data: { renderableComponents: [{ value: { text: 'Mended' } }] },
  };
  await control.addRule({
    page: '/demo/throwing',
    envelope: { RESPONSE: { slots: [{ slotType: 'WIDGET', dataId: 'mended', widget: text }] } },
  });
  await page.getByText('Retry').click();
  await expect(page.getByText('Mended')).toBeInViewport();
  await expect(failure).toBeHidden();
});

test('a home page that cannot be drawn leaves the tabs, and is asked for again', async ({
  page,
  control,
}) => {
  const broken = { type: 'BUTTON_LIST', viewType: { toString: null }, data: {} };
  await control.addRule({
    page: '/homepage',
    envelope: { RESPONSE: { slots: [{ slotType: 'WIDGET', dataId: 'broken', widget: broken }] } },
    times: 2,
  });
  const retry = page.getByText('Retry');
  await page.goto('/app/');
  await page
    .getByText(/^Continue as/)
    .first()
    .click();
  await expect(retry).toBeInViewport();

  // The restart brings the second broken page, not the copy of the first.
  await page.reload();
  await expect(retry).toBeInViewport();
  await retry.click();
  await expect(page.getByText('Hello, Asha')).toBeInViewport();
  await page.reload();
  await expect(page.getByText('Hello, Asha')).toBeInViewport();
});

test('a copy is shown at once, and gives way to a newer page', async ({ page, control }) => {
  await control.addRule({ page: '/demo/ttl', delay: 2000, pageData: { pageTTL: 0 } });
  const clock = page.getByText(/^\d+:\d\d:\d\d/);
  await page.goto('/app/?page=/dev/start');
  await page.getByText('Short-lived page').click();
  const first = await clock.innerText();
  await pressBack(page);
  await expect(clock).toBeHidden();

  await page.getByText('Short-lived page').click();
  await expect(clock).toHaveText(first);
  await expect(clock).not.toHaveText(first);
});

test('a restart and a lost connection leave the pages that were seen', async ({
  page,
  control,
}) => {
  /** Starts the app anew, and tells how often it asked the backend for the page. */
  async function fetchesAtStart(): Promise<number> {
    await control.clearRequests();
    await page.goto('/app/?page=/demo/one');
    await expect(page.getByText('Pay a bill')).toBeInViewport();
    return fetchesOf(control, '/demo/one');
  }
  expect(await fetchesAtStart()).toBe(1);
  // A restart can come before the page is stored: then the next one finds it.
  await expect.poll(fetchesAtStart).toBe(0);

  await changeNetwork(page, 'offline');
  expect(await fetchesAtStart()).toBe(0);
  await page.getByText('See your last bill').click();
  await expect(page.getByText('Internet is not available')).toBeInViewport();
  await changeNetwork(page, 'wifi');
  await expect(page.getByText('Bill paid')).toBeInViewport();
  await expect(page.getByText('Internet is not available')).toBeHidden();
});

test('one receipt never stands in for another', async ({ page, control }) => {
  await page.goto('/app/?page=/demo/receipt?id=A7');
  await expect(page.getByText('Paid to City Power')).toBeInViewport();
  await control.addRule({ page: '/demo/receipt', delay: 1000, status: 500, times: 1 });
  await page.getByText('Receipt B3').click();
  await expect(page.getByText('Paid to City Power')).toBeHidden();
  await expect(page.getByText('Something went wrong')).toBeInViewport();
  await expect(page.getByText('Paid to City Power')).toBeHidden();

  await page.getByText('Retry').click();
  await expect(page.getByText('Paid to Meera Iyer')).toBeInViewport();
  await pressBack(page);
  await expect(page.getByText('Hello, Asha')).toBeInViewport();
});

test('a page that comes too late again gets more time', async ({ page, control }) => {
  await control.setRemoteConfig({
    network_timeout_config: JSON.stringify({
      networkRetryValue: { retryEnabled: false, retryCount: 0 },
      API_TIMEOUT_BASE_CONFIGS: { PAGE_FETCH_TIMEOUT: 2000 },
    }),
  });
  await page.goto('/app/?page=/dev/start');
  await expect
    .poll(() => page.evaluate(() => window.phone.events.map(({ name }) => name)))
    .toContain('FB_REMOTE_CONFIG_FETCH');
  await control.addRule({ page: '/demo/one', delay: 3000 });
  await page.getByText('Two pages').click();
  // The second try has no more time yet, the third has.
  for (const fetches of [2, 3]) {
    await expect(page.getByText('Low connectivity')).toBeInViewport();
    await page.getByText('Try again').click();
    await expect.poll(() => fetchesOf(control, '/demo/one')).toBe(fetches);
  }
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  await pressBack(page);
  await expect(startPage(page)).toBeInViewport();
});
