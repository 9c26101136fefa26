/*
 * Checks that a page which is fetched again takes the server's new content without losing what the
 * user has done in it. The test pages number their answers, so the title tells which one is on the
 * screen, and the control fixture tells how many were fetched. Three ways to cause a refresh are
 * shared by the tests: a pull, a return from another page and a regained connection. Where the
 * order of events matters, an answer is held back and released later.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import {
  answerTo,
  callsOf,
  fetchesOf,
  holdAnswers,
  openLink,
  pressBack,
  sees,
  setNetwork,
  tap,
  untilDrawn,
} from './page.ts';
import { dragFinger, scrollTo } from './touch.ts';

const PAGE = '/dev/changing';
const SHEET_PAGE = `${PAGE}?sheet`;
const TABS_PAGE = `${PAGE}/tabs`;

/**
 * Cuts off the outer braces, so /dev/changing gives "pageUri":"/dev/changing" and is also found in
 * a body with more fields. The closing quote keeps it from matching /dev/changing/tabs.
 */
const requestFor = (pageUri: string) => JSON.stringify({ pageUri }).slice(1, -1);

/** What makes the app fetch the open page again. */
const refreshes = {
  pull: (page: Page) => dragFinger(page, { x: 180, y: 90 }, { y: 300 }),
  // The other page must really be shown before the step back, or the open page would never have
  // been covered.
  return: async (page: Page) => {
    await openLink(page, 'kavora://app/demo/two');
    await sees(page, 'Bill paid');
    await pressBack(page);
  },
  connection: async (page: Page) => {
    await setNetwork(page, 'offline');
    // The page must notice that the connection is gone, or else it misses that it has come back.
    await untilDrawn(page);
    await setNetwork(page, 'wifi');
  },
};
type Refresh = keyof typeof refreshes;

const title = (page: Page) => page.getByText(/^Answer \d+$/).first();
const button = (page: Page, name: RegExp | string) => page.getByRole('button', { name });
const search = (page: Page) => page.getByRole('searchbox');

/**
 * The places of the page's title and of a day in its calendar, which show how far both are
 * scrolled.
 */
const places = (page: Page) =>
  Promise.all(
    [title(page), button(page, '10 October 2026')].map((view) =>
      view.evaluateAll((elements) =>
        elements.map((element) => {
          // These positions are relative to the window, so they change as soon as something
          // scrolls. Rounding hides differences of less than a pixel.
          const { x, y } = element.getBoundingClientRect();
          return [Math.round(x), Math.round(y)];
        }),
      ),
    ),
  );

/** The seconds that are left on the sale's countdown. */
async function saleLeft(page: Page) {
  const text = (await page.getByText(/^Ends in/).textContent()) ?? '';
  // Takes the first two numbers as minutes and seconds: 'Ends in 04:30' gives 4 * 60 + 30 = 270.
  // It therefore needs a countdown without hours.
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

test('twenty refreshes bring new texts and leave everything that the user has done', async ({
  page,
  control,
}) => {
  // The first visit leaves a stored copy behind. The second shows that copy at once, while its own
  // fetch is held back until release().
  await page.goto('/app/?page=/dev/start');
  await tap(page, 'Another one with every fetch');
  await sees(page, 'Answer 1');
  await pressBack(page);
  const release = await holdAnswers(page, requestFor(PAGE));
  await tap(page, 'Another one with every fetch');

  // The user works on the stored copy before the fresh page comes.
  await sees(page, 'Answer 1');
  await search(page).fill('axis');
  await page.getByRole('tab', { name: 'Sent' }).click();
  await button(page, /^Accounts/).click();
  // The later day is chosen first. The download at the end must still send 10 October as the start
  // and 12 October as the end.
  await button(page, '12 October 2026').click();
  await button(page, '10 October 2026').click();
  await release();
  await expect(title(page)).toHaveText('Answer 2');

  await page.getByRole('switch').click();
  await expect.poll(() => callsOf(control, 'DEV__REMIND')).toHaveLength(1);
  await button(page, /^Offer 1/).press('ArrowRight');
  await expect(button(page, /^Offer 2/)).toBeVisible();

  // Two answers have come by now. The 5, 5 and 10 refreshes below bring the number to 22.
  let answers = 2;
  const sale = { left: await saleLeft(page), time: Date.now() };
  const refresh = async (ways: readonly Refresh[], afterEach?: () => Promise<unknown>) => {
    // Measured once for the whole group, so small shifts can't add up unnoticed over several
    // refreshes.
    const before = await places(page);
    for (const way of ways) {
      await refreshes[way](page);
      answers += 1;
      await expect(title(page)).toHaveText(`Answer ${answers}`);
      // After a return, the screen first has to slide into its place.
      await expect.poll(() => places(page), `${way}, answer ${answers}`).toEqual(before);
      await afterEach?.();
    }
  };
  await search(page).focus();
  await refresh(['pull', 'return', 'pull', 'return', 'pull']);
  // The film is brought into view before it is expected to play. The places are measured again
  // after this scroll, when the next group starts.
  await page.locator('video').first().scrollIntoViewIfNeeded();
  await expect.poll(() => isFilmPlaying(page)).toBe(true);
  await refresh(Array<Refresh>(5).fill('return'));

  const steps = new Set<string | undefined>();
  await refresh(Array<Refresh>(10).fill('connection'), async () => {
    // The set keeps each step once, so more than one entry means that the steps moved on.
    steps.add(/Step \d/.exec(await button(page, /^Step/).ariaSnapshot())?.[0]);
    // A step lasts two seconds. One pause is shorter and all ten are longer, so the step changes
    // only if the refreshes don't begin it again.
    await page.waitForTimeout(300);
  });

  // The steps, the film and the countdown have gone on through all refreshes.
  expect(steps.size).toBeGreaterThan(1);
  await expect.poll(() => isFilmPlaying(page)).toBe(true);
  // A player that was built anew with each refresh would report far more starts than this.
  expect(await startedFilms(page)).toBeLessThanOrEqual(2);
  const passed = (Date.now() - sale.time) / 1000;
  // With 270 seconds left at first and 30 passed, about 240 must remain. A countdown that began
  // again would be off by the whole time passed.
  expect(Math.abs(sale.left - passed - (await saleLeft(page)))).toBeLessThan(4);

  // The search must also still filter the list, so a bank that doesn't match 'axis' stays hidden.
  await expect(search(page)).toHaveValue('axis');
  await expect(button(page, 'Kotak Bank')).toBeHidden();
  await expect(page.getByRole('switch')).toBeChecked();
  // The number 22 shows that the text is new, while the tab, the opened section and the second
  // offer are still those that the user chose.
  await expect(page.getByText('Sent in answer 22')).toBeVisible();
  await expect(page.getByText('Savings account 22')).toBeVisible();
  await expect(button(page, 'Offer 2 in answer 22')).toBeVisible();
  await button(page, 'Download').click();
  await expect
    .poll(() => callsOf(control, 'DEV__STATEMENT'))
    .toMatchObject([{ fromSelected: '2026-10-10', toSelected: '2026-10-12' }]);
  // The switch was sent once, when the user pressed it. Refreshes must not send it again.
  expect(await callsOf(control, 'DEV__REMIND')).toHaveLength(1);
  expect(await fetchesOf(control, PAGE)).toBe(22);

  // The server extends the offer by an hour with each answer.
  await expect(page.getByText(/^22:\d\d:\d\d h$/)).toBeVisible();
});

test('a chosen day that the fresh page no longer offers can’t be sent', async ({ page }) => {
  await page.goto(`/app/?page=${PAGE}`);
  const download = button(page, 'Download');
  await expect(title(page)).toHaveText('Answer 1');
  await refreshes.connection(page);
  await expect(title(page)).toHaveText('Answer 2');
  // Answer 2 offers this day and answer 3 doesn't. The choice has to be dropped with it, or the
  // download would send a day that can't be chosen.
  await button(page, '30 November 2026').click();
  await expect(download).toBeEnabled();
  await refreshes.connection(page);
  await expect(title(page)).toHaveText('Answer 3');
  await expect(download).toBeDisabled();
  await expect(page.getByText('Choose a day')).toHaveCount(2);
});

test('a fresh calendar with fewer days can arrive while another page covers it', async ({
  page,
  control,
}) => {
  await page.goto(`/app/?page=${PAGE}`);
  await expect(title(page)).toHaveText('Answer 1');
  await expect(button(page, '10 October 2026')).toBeVisible();
  const release = await holdAnswers(page, requestFor(PAGE));
  // This fetch is under way when the other page opens, and its answer is let through while the
  // calendar is covered.
  await refreshes.connection(page);
  await openLink(page, 'kavora://app/demo/two');
  await sees(page, 'Bill paid');
  await release();

  // The return fetches the page once more. An answer to that would hide that the page has failed.
  await control.addRule({ page: PAGE, status: 500 });
  await pressBack(page);
  await expect(title(page)).toHaveText('Answer 2');
  await expect(button(page, '10 October 2026')).toBeVisible();
});

test('a sheet that a page opens by itself shows once for each visit', async ({ page, control }) => {
  // The clock must be in place before the app loads, so that the app's timers run on it and can be
  // moved forward below.
  await page.clock.install();
  await page.goto(`/app/?page=${SHEET_PAGE}`);
  const sheet = page.getByText('Pay faster next time?');
  await expect(sheet).toBeVisible();
  await tap(page, 'Not now');
  // Answer 2 comes without a refresh by this test, once the sheet is closed. The loop then causes
  // answers 3 and 4, and none after the last, which makes four fetches.
  for (const answer of [2, 3, 4]) {
    await expect(title(page)).toHaveText(`Answer ${answer}`);
    // The sheet opens half a second after the answer, if at all.
    await page.clock.runFor(1000);
    await expect(sheet).toBeHidden();
    if (answer < 4) {
      await refreshes.connection(page);
    }
  }
  expect(await fetchesOf(control, SHEET_PAGE)).toBe(4);
});

test('a list that was read to its end stays there while all its pages are fetched again', async ({
  page,
  control,
}) => {
  const address = '/dev/widgets/payments-by-month';
  const pageData = { pageTTL: 0 };
  // This rule covers the first answer alone. The later one has another dataId, so the list counts
  // as new and its further pages are fetched again.
  await control.addRule({ page: address, pageData, times: 1 });
  await page.goto(`/app/?page=${address}`);
  await sees(page, 'Payments by month');
  const end = page.getByText('12 April, page 3').first();
  await scrollTo(page, end, 2000);
  const place = await end.boundingBox();

  // Pages 2 and 3 were already fetched while scrolling. Clearing the record leaves just the calls
  // of the refresh to be checked.
  await control.clearRequests();
  await control.addRule({ page: address, pageData, dataId: 'fresh' });
  // The wait has to start before the refresh, or a quick answer could be missed.
  const lastAnswer = answerTo(page, '"page":3');
  await refreshes.connection(page);
  await lastAnswer;
  await untilDrawn(page);
  // The row on page 3 has to stay at the same point of the screen, though the pages above it were
  // replaced as well.
  expect(await end.boundingBox()).toEqual(place);
  expect(await callsOf(control, 'DEV__MORE')).toMatchObject([{ page: 2 }, { page: 3 }]);
});

test('tabs that open from a stored copy fetch each of their pages once', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/start');
  await tap(page, TABS_PAGE);
  await expect(search(page)).toBeVisible();
  await pressBack(page);
  await control.clearRequests();
  const release = await holdAnswers(page, requestFor(TABS_PAGE));
  await tap(page, TABS_PAGE);
  // The stored copy already names the tabs, so the page inside is fetched while the answer for the
  // tabs is still held.
  await expect.poll(() => fetchesOf(control, PAGE)).toBe(1);
  await release();
  // The new name shows that the fresh tabs have arrived. After that, the page inside must not be
  // fetched a second time.
  await expect(page.getByRole('tab', { name: /^Changing/ })).toHaveText('Changing 2');
  await untilDrawn(page);
  expect(await fetchesOf(control, PAGE)).toBe(1);
});

test('a refresh fetches each page of a tab view once, and keeps the open tab and what was typed there', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/start');
  await tap(page, TABS_PAGE);
  await search(page).fill('axis');
  const fetches = () =>
    Promise.all([PAGE, TABS_PAGE].map((address) => fetchesOf(control, address)));
  // One fetch of each page has been made so far. Two tabs with three refreshes each bring this to
  // 7, and opening a tab must not add to it.
  let times = 1;
  for (const name of ['Bills', 'Changing']) {
    await page.getByRole('tab', { name }).click();
    for (const way of ['connection', 'return', 'connection'] as const) {
      await refreshes[way](page);
      times += 1;
      await expect(title(page)).toHaveText(`Answer ${times}`);
      // The tab's name changes with each answer, so the open tab can't be recognised by its name
      // alone and must still be selected.
      await expect(
        page.getByRole('tab', { name: `${name} ${times}`, selected: true }),
      ).toBeVisible();
      expect(await fetches()).toEqual([times, times]);
    }
  }
  // The text was typed before the other tab was opened, so it has outlasted both the change of
  // tabs and all six refreshes.
  await expect(search(page)).toHaveValue('axis');
  expect(await fetches()).toEqual([times, times]);
});
