import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { callsOf, countFetches, pressBack, sees, tap } from './paying.ts';
import { dragFinger } from './touch.ts';

const PAGE = '/dev/changing';
const SHEET_PAGE = `${PAGE}?sheet`;
const TABS_PAGE = `${PAGE}/tabs`;

/** What has the open page fetched anew. */
const refreshes = {
  pull: (page: Page) => dragFinger(page, { x: 180, y: 90 }, { y: 300 }),
  return: async (page: Page) => {
    const url = 'kavora://app/demo/two';
    await page.evaluate((link) => window.phone.raise('AppLinks', 'url', { url: link }), url);
    await sees(page, 'Bill paid');
    await pressBack(page);
  },
  connection: (page: Page) =>
    page.evaluate(async () => {
      const { Connectivity } = window.phone.modules;
      Connectivity.change({ network: 'offline' });
      await new Promise((resolve) => setTimeout(resolve, 100));
      Connectivity.change({ network: 'wifi' });
    }),
};
type Refresh = keyof typeof refreshes;

const title = (page: Page) => page.getByText(/^Answer \d+$/).first();
const button = (page: Page, name: RegExp | string) => page.getByRole('button', { name });
const search = (page: Page) => page.getByRole('searchbox');

/** Where the page's first view and a day of its calendar stand: both lists may have been scrolled. */
const places = (page: Page) =>
  Promise.all(
    [title(page), button(page, '10 October 2026')].map((view) =>
      view.evaluateAll((elements) =>
        elements.map((element) => {
          const { x, y } = element.getBoundingClientRect();
          return [Math.round(x), Math.round(y)];
        }),
      ),
    ),
  );

/** Seconds that the sale's countdown still shows. */
async function saleLeft(page: Page) {
  const text = (await page.getByText(/^Ends in/).textContent()) ?? '';
  const [minutes = 0, seconds = 0] = (text.match(/\d+/g) ?? []).map(Number);
  return minutes * 60 + seconds;
}

const isFilmPlaying = (page: Page) =>
  page
    .locator('video')
    .evaluateAll((players) =>
      (players as HTMLVideoElement[]).some(({ paused, currentTime }) => !paused && currentTime > 0),
    );

const startedFilms = (page: Page) =>
  page.evaluate(
    () =>
      window.phone.events.filter(
        ({ name, service }) => name === 'VIDEO_STARTED' && service === 'VurorovInsight',
      ).length,
  );

test('twenty refreshes change what the server says, and nothing that the user has done', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/start');
  await tap(page, 'Another one with every fetch');
  await sees(page, 'Answer 1');
  await pressBack(page);
  await control.addRule({ page: PAGE, delay: 3000, times: 1 });
  await tap(page, 'Another one with every fetch');

  // The user is quicker than the fresh page.
  await sees(page, 'Answer 1');
  await search(page).fill('axis');
  await page.getByRole('tab', { name: 'Sent' }).click();
  await button(page, /^Accounts/).click();
  await button(page, '12 October 2026').click();
  await button(page, '10 October 2026').click();
  await expect(title(page)).toHaveText('Answer 2');

  await page.getByRole('switch').click();
  await expect.poll(() => callsOf(control, 'DEV__REMIND')).toHaveLength(1);
  await button(page, /^Offer 1/).press('ArrowRight');
  await expect(button(page, /^Offer 2/)).toBeVisible();

  let answers = 2;
  const sale = { left: await saleLeft(page), time: Date.now() };
  const refresh = async (ways: readonly Refresh[], afterEach?: () => Promise<unknown>) => {
    const before = await places(page);
    for (const way of ways) {
      await refreshes[way](page);
      answers += 1;
      await expect(title(page)).toHaveText(`Answer ${answers}`);
      // A screen that comes back slides in.
      await expect.poll(() => places(page), `${way}, answer ${answers}`).toEqual(before);
      await afterEach?.();
    }
  };
  await search(page).focus();
  await refresh(['pull', 'return', 'pull', 'return', 'pull']);
  await page.locator('video').first().scrollIntoViewIfNeeded();
  await expect.poll(() => isFilmPlaying(page)).toBe(true);
  await refresh(Array<Refresh>(5).fill('return'));

  const steps = new Set<string | undefined>();
  await refresh(Array<Refresh>(10).fill('connection'), async () => {
    steps.add(/Step \d/.exec(await button(page, /^Step/).ariaSnapshot())?.[0]);
    await page.waitForTimeout(300);
  });

  // What runs by itself has neither stopped nor begun anew.
  expect(steps.size).toBeGreaterThan(1);
  await expect.poll(() => isFilmPlaying(page)).toBe(true);
  expect(await startedFilms(page)).toBeLessThanOrEqual(2);
  const passed = (Date.now() - sale.time) / 1000;
  expect(Math.abs(sale.left - passed - (await saleLeft(page)))).toBeLessThan(4);

  await expect(search(page)).toHaveValue('axis');
  await expect(button(page, 'Kotak Bank')).toBeHidden();
  await expect(page.getByRole('switch')).toBeChecked();
  await expect(page.getByText('Sent in answer 22')).toBeVisible();
  await expect(page.getByText('Savings account 22')).toBeVisible();
  await expect(button(page, 'Offer 2 in answer 22')).toBeVisible();
  await button(page, 'Download').click();
  await expect
    .poll(() => callsOf(control, 'DEV__STATEMENT'))
    .toMatchObject([{ fromSelected: '2026-10-10', toSelected: '2026-10-12' }]);
  expect(await callsOf(control, 'DEV__REMIND')).toHaveLength(1);
  expect(await countFetches(control, PAGE)).toBe(22);

  // The server has extended the offer by an hour with each answer.
  await expect(page.getByText(/^22:\d\d:\d\d h$/)).toBeVisible();
});

test('a marked day that a fresh page no longer offers is not sent', async ({ page }) => {
  await page.goto(`/app/?page=${PAGE}`);
  const download = button(page, 'Download');
  await expect(title(page)).toHaveText('Answer 1');
  await refreshes.connection(page);
  await expect(title(page)).toHaveText('Answer 2');
  await button(page, '30 November 2026').click();
  await expect(download).toBeEnabled();
  await refreshes.connection(page);
  await expect(title(page)).toHaveText('Answer 3');
  await expect(download).toBeDisabled();
  await expect(page.getByText('Choose a day')).toHaveCount(2);
});

test('a fresh page with fewer days may come while another page lies over it', async ({
  page,
  control,
}) => {
  await page.goto(`/app/?page=${PAGE}`);
  await expect(title(page)).toHaveText('Answer 1');
  await expect(button(page, '10 October 2026')).toBeVisible();
  await control.addRule({ page: PAGE, delay: 1000, times: 1 });
  await refreshes.connection(page);
  const url = 'kavora://app/demo/two';
  await page.evaluate((link) => window.phone.raise('AppLinks', 'url', { url: link }), url);
  await sees(page, 'Bill paid');
  await page.waitForTimeout(1500);

  // The answer to the return would hide that the page has failed.
  await control.addRule({ page: PAGE, status: 500 });
  await pressBack(page);
  await expect(title(page)).toHaveText('Answer 2');
  await expect(button(page, '10 October 2026')).toBeVisible();
});

test('a sheet that the page raises comes once for each visit', async ({ page, control }) => {
  await page.goto(`/app/?page=${SHEET_PAGE}`);
  const sheet = page.getByText('Pay faster next time?');
  await expect(sheet).toBeVisible();
  await tap(page, 'Not now');
  for (const answer of [2, 3, 4]) {
    await expect(title(page)).toHaveText(`Answer ${answer}`);
    // It would come half a second after the answer.
    await page.waitForTimeout(1000);
    await expect(sheet).toBeHidden();
    if (answer < 4) {
      await refreshes.connection(page);
    }
  }
  expect(await countFetches(control, SHEET_PAGE)).toBe(4);
});

test('a list that was read to its end stays there, with all pages fetched anew', async ({
  page,
  control,
}) => {
  const address = '/dev/widgets/payments-by-month';
  const pageData = { pageTTL: 0 };
  await control.addRule({ page: address, pageData, times: 1 });
  await page.goto(`/app/?page=${address}`);
  await sees(page, 'Payments by month');
  const end = page.getByText('12 April, page 3').first();
  await expect(async () => {
    await page.mouse.move(180, 500);
    await page.mouse.wheel(0, 2000);
    await expect(end).toBeVisible({ timeout: 300 });
  }).toPass();
  await end.scrollIntoViewIfNeeded();
  const place = await end.boundingBox();

  await control.clearRequests();
  await control.addRule({ page: address, pageData, dataId: 'fresh' });
  await refreshes.connection(page);
  const pages = [{ page: 2 }, { page: 3 }];
  await expect.poll(() => callsOf(control, 'DEV__MORE')).toMatchObject(pages);
  await page.waitForTimeout(500);
  expect(await end.boundingBox()).toEqual(place);
  expect(await callsOf(control, 'DEV__MORE')).toMatchObject(pages);
});

test('tabs that open from a copy have each of their pages fetched once', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/start');
  await tap(page, TABS_PAGE);
  await expect(search(page)).toBeVisible();
  await pressBack(page);
  await control.clearRequests();
  await control.addRule({ page: TABS_PAGE, delay: 1500, times: 1 });
  await tap(page, TABS_PAGE);
  await expect(page.getByRole('tab', { name: /^Changing/ })).toHaveText('Changing 4');
  await page.waitForTimeout(500);
  expect(await countFetches(control, PAGE)).toBe(1);
});

test('a tab view keeps its tab and what was typed there, and fetches each page once for a refresh', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/start');
  await tap(page, TABS_PAGE);
  await search(page).fill('axis');
  const fetches = () =>
    Promise.all([PAGE, TABS_PAGE].map((address) => countFetches(control, address)));
  let times = 1;
  for (const name of ['Bills', 'Changing']) {
    await page.getByRole('tab', { name }).click();
    for (const way of ['connection', 'return', 'connection'] as const) {
      await refreshes[way](page);
      times += 1;
      await expect.poll(fetches).toEqual([times, times]);
      await expect(page.getByRole('tab', { name, selected: true })).toBeVisible();
    }
  }
  await expect(search(page)).toHaveValue('axis');
  expect(await fetches()).toEqual([times, times]);
});
