/*
 * Drives the app in a browser to check how server-made pages open, close, refresh and fail. The
 * tests start from a `/app/?page=` address or by signing in, act on visible texts, and then judge
 * by what is on the screen and by how many requests `control` has counted for a page. Where the
 * server has to be slow or faulty, the rule or the hold on its answers is set up before the step
 * that sends the request, because it would come too late afterwards.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { ASHA, fetchesOf, holdAnswers, pressBack, sees, setNetwork, signIn, tap } from './page.ts';
import { dragMouse, scrollTo, tapQuickly } from './touch.ts';

const startPage = (page: Page) => page.getByText('Every page that this server knows');

test('while a page is being opened, the page before it takes no taps', async ({
  page,
  control,
}) => {
  await page.goto('/app/?page=/dev/recharge');
  // The second name stands on the page that is being left, so its tap has to be lost.
  await tapQuickly(page, ['Ravi Menon', 'UPI Lite']);
  await expect(page.getByText('Airtel, Karnataka').first()).toBeInViewport();
  await pressBack(page);
  await expect(page.getByText('His plans')).toBeInViewport();
  // The return fetches the first page again. If the second tap had counted, its page would have
  // been fetched before that.
  await expect.poll(() => fetchesOf(control, '/dev/recharge')).toBe(2);
  // This is read only after the poll above has seen the later fetch. Read earlier, a 0 could just
  // mean that the request was still on its way.
  expect(await fetchesOf(control, '/upi_lite/management')).toBe(0);
});

// The same walk runs once for each system, which the address passes to the app.
for (const system of ['android', 'ios']) {
  test(`taps open one page after the other, and the back button returns, on ${system}`, async ({
    page,
    control,
  }) => {
    await page.goto(`/app/?page=/dev/start&system=${system}`);
    await tap(page, 'Two pages');
    await page.getByText('See your last bill').click();
    await expect(page.getByText('Bill paid')).toBeInViewport();
    await page.getByText('Show the receipt').click();
    await expect(page.getByText('Paid to City Power')).toBeInViewport();

    // Each pair holds a text of the page that closes and a text of the page below it, in the
    // reverse order of the taps above.
    for (const [closing, next] of [
      ['Paid to City Power', 'Bill paid'],
      ['Bill paid', 'Pay a bill'],
      ['Pay a bill', 'Every page that this server knows'],
    ] as const) {
      // Several pages can be in the document at once, so `last()` picks the arrow of the topmost
      // one.
      await page.getByRole('button', { name: 'Back' }).last().click();
      // While a page closes, another press on its arrow does nothing.
      await expect(page.getByText(closing)).toHaveCount(0);
      await expect(page.getByText(next)).toBeInViewport();
    }
    // Four pages were opened and three closed again. One request for each shows that going back
    // here fetched nothing.
    const asked = ['/dev/start', '/demo/one', '/demo/two', '/demo/receipt?id=A7'];
    expect(await Promise.all(asked.map((url) => fetchesOf(control, url)))).toEqual([1, 1, 1, 1]);
  });
}

test('a scrolled page is in the same place when the user comes back to it', async ({ page }) => {
  await page.goto('/app/?page=/demo/long');
  const link = page.getByText('All payments of week 8', { exact: true });
  await scrollTo(page, link, 300);
  await expect(page.getByText('Payments by week')).toBeInViewport();
  await link.click();
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  await pressBack(page);
  // `toBeInViewport` doesn't scroll, whereas a click would bring the link into view by itself. So
  // this passes only if the page has kept its place.
  await expect(link).toBeInViewport();
});

test('each tab shows its own part of the page', async ({ page }) => {
  await page.goto('/app/?page=/demo/tabs');
  await expect(page.getByText('Kabir Sen')).toBeVisible();
  // Without `exact`, Playwright would also accept a longer text that contains the word, in upper
  // or lower case.
  await page.getByText('Sent', { exact: true }).click();
  await expect(page.getByText('Meera Iyer')).toBeVisible();
  // `toBeHidden` passes whether the first tab's content is hidden or has been removed from the
  // document.
  await expect(page.getByText('Kabir Sen')).toBeHidden();
});

test('a sheet covers its page until it is closed', async ({ page }) => {
  const opener = page.getByText('Sheet', { exact: true });
  const question = page.getByText('Pay ₹350 to Meera?');
  // The sheet has to close by its own button and by the back key. These are functions, so that
  // nothing is pressed until the loop has opened the sheet.
  const closings = [() => page.getByText('Not now').click(), () => pressBack(page)];
  await page.goto('/app/?page=/dev/start');
  for (const close of closings) {
    await opener.click();
    await expect(question).toBeInViewport();
    // This check looks at the position and not at what lies on top. It shows that the page under
    // the sheet has neither moved away nor been removed.
    await expect(opener).toBeInViewport();
    await close();
    await expect(question).toBeHidden();
    await expect(opener).toBeInViewport();
  }
});

test('pulling a page down at its top fetches it again', async ({ page, control }) => {
  await page.goto('/app/?page=/demo/one');
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  // Forgets the request that opened the page, so that a count above 0 can only come from a pull.
  await control.clearRequests();
  // A pull that has no effect is repeated until a request follows. The inner limit of 2 seconds
  // ends a failed attempt early. Since more than one pull may count, the test asks for more than 0
  // requests and not for exactly 1.
  await expect(async () => {
    await dragMouse(page, { x: 180, y: 200 }, { y: 250 }, { steps: 10 });
    await expect.poll(() => fetchesOf(control, '/demo/one'), { timeout: 2000 }).toBeGreaterThan(0);
  }).toPass();
  await expect(page.getByText('Pay a bill')).toBeInViewport();
});

test('a tap on a header folds the content below it away, or unfolds it', async ({ page }) => {
  await page.goto('/app/?page=/demo/collapsible');
  const header = page.getByRole('button', { name: 'Wallet' });
  const content = page.getByText('₹420 for payments without a PIN');
  await expect(header).toBeVisible();
  await expect(content).toBeHidden();
  await header.click();
  await expect(content).toBeVisible();
  // The header ignores presses while its content slides in.
  await expect(async () => {
    // The header toggles, so a repeat is right only if the press before it was ignored. The second
    // of waiting gives an accepted press time to fold the content away before the next one could
    // unfold it.
    await header.click();
    await expect(content).toBeHidden({ timeout: 1000 });
  }).toPass();
});

test('a widget without a view or data leaves the rest of its page intact', async ({ page }) => {
  await page.goto('/app/?page=/demo/faults');
  await expect(page.getByText('Three widgets below this line are broken.')).toBeVisible();
  // This sentence comes after the broken widgets, so it proves that drawing went on past them.
  await expect(page.getByText('The page goes on as if nothing had happened.')).toBeVisible();
});

test('a page that can’t be drawn can be fetched again', async ({ page, control }) => {
  await page.goto('/app/?page=/demo/throwing');
  const failure = page.getByText('Something went wrong');
  await expect(failure).toBeInViewport();
  const text = {
    type: 'RICH_TEXT_TITLE',
    data: { renderableComponents: [{ value: { text: 'Mended' } }] },
  };
  // The rule is added only after the failure is on the screen. The first fetch thus gets the page
  // that can't be drawn, and the retry gets this one.
  await control.addRule({
    page: '/demo/throwing',
    envelope: { RESPONSE: { slots: [{ slotType: 'WIDGET', dataId: 'mended', widget: text }] } },
  });
  await page.getByText('Retry').click();
  await expect(page.getByText('Mended')).toBeInViewport();
  await expect(failure).toBeHidden();
});

test('a home page that can’t be drawn leaves the tabs in place, and can be fetched again', async ({
  page,
  control,
}) => {
  // JavaScript throws a TypeError when it has to turn an object with a null `toString` into a
  // string. Null is valid JSON, so the value survives the way to the app and breaks the page only
  // there.
  const broken = { type: 'BUTTON_LIST', viewType: { toString: null }, data: {} };
  await control.addRule({
    page: '/homepage',
    envelope: { RESPONSE: { slots: [{ slotType: 'WIDGET', dataId: 'broken', widget: broken }] } },
    times: 2,
  });
  const retry = page.getByText('Retry');
  await signIn(page, ASHA);
  await expect(retry).toBeInViewport();

  // The restart fetches the second broken page, and doesn't open a copy of the first one.
  await page.reload();
  await expect(retry).toBeInViewport();
  // The sign-in and the reload have used up the rule's two answers, so this third fetch gets the
  // server's normal home page.
  await retry.click();
  await sees(page, 'Hello, Asha');
  await page.reload();
  await sees(page, 'Hello, Asha');
});

test('a stored copy is shown until the fresh page arrives', async ({ page, control }) => {
  // With a lifetime of 0 the stored copy is out of date at once. The second opening therefore
  // shows it and still asks for a fresh page.
  await control.addRule({ page: '/demo/ttl', pageData: { pageTTL: 0 } });
  // Matches a time with seconds, such as 9:05:07. Two answers made at different seconds differ in
  // it, which tells the copy from the fresh page.
  const clock = page.getByText(/^\d+:\d\d:\d\d/);
  await page.goto('/app/?page=/dev/start');
  await page.getByText('Short-lived page').click();
  const first = await clock.innerText();
  await pressBack(page);
  // The closing page has to be gone, so that the clock read next belongs to the page that is
  // opened next.
  await expect(clock).toBeHidden();

  // The hold comes before the tap. Otherwise the fresh page could replace the copy before the copy
  // has been compared.
  const letFreshPageCome = await holdAnswers(page, '/demo/ttl');
  await page.getByText('Short-lived page').click();
  await expect(clock).toHaveText(first);
  await letFreshPageCome();
  await expect(clock).not.toHaveText(first);
});

test('pages that were seen open without a request after a restart, and without a network', async ({
  page,
  control,
}) => {
  /** Starts the app again, and returns how often it has asked the backend for the page. */
  async function fetchesAtStart(): Promise<number> {
    await control.clearRequests();
    await page.goto('/app/?page=/demo/one');
    // The count is read once the page is on the screen. A request that the page had to wait for
    // has been recorded by then.
    await expect(page.getByText('Pay a bill')).toBeInViewport();
    return fetchesOf(control, '/demo/one');
  }
  expect(await fetchesAtStart()).toBe(1);
  // If the restart comes before the page was stored, the next restart finds it.
  await expect.poll(fetchesAtStart).toBe(0);

  await setNetwork(page, 'offline');
  expect(await fetchesAtStart()).toBe(0);
  // This test hasn't opened the linked page before, so there is no stored copy of it and the app
  // needs the network.
  await page.getByText('See your last bill').click();
  await expect(page.getByText('Internet is not available')).toBeInViewport();
  // The return of the network is enough: the page loads without another press.
  await setNetwork(page, 'wifi');
  await expect(page.getByText('Bill paid')).toBeInViewport();
  await expect(page.getByText('Internet is not available')).toBeHidden();
});

test('the receipt of one payment is never shown for another payment', async ({ page, control }) => {
  await page.goto('/app/?page=/demo/receipt?id=A7');
  await expect(page.getByText('Paid to City Power')).toBeInViewport();
  // The failure is used up by the first request for B3, so the retry below gets the real receipt.
  await control.addRule({ page: '/demo/receipt', status: 500, times: 1 });
  const letFailureCome = await holdAnswers(page, 'B3');
  await page.getByText('Receipt B3').click();
  // Both receipts share the path `/demo/receipt` and differ only in `id`. While the answer for B3
  // is held, the app has only the receipt of A7 and must not show it in the meantime.
  await expect(page.getByText('Paid to City Power')).toBeHidden();
  await letFailureCome();
  await expect(page.getByText('Something went wrong')).toBeInViewport();
  // Checked a second time because a failed fetch is another moment at which an old copy could be
  // put on the screen.
  await expect(page.getByText('Paid to City Power')).toBeHidden();

  await page.getByText('Retry').click();
  await expect(page.getByText('Paid to Meera Iyer')).toBeInViewport();
  // Back leads from here to the home page, and not to the receipt of A7 that was opened first.
  await pressBack(page);
  await sees(page, 'Hello, Asha');
});

test('a page that has timed out twice gets more time', async ({ page, control }) => {
  // Automatic retries are off, so that one press makes one request, and a page gets 2 seconds to
  // arrive. Both settings travel as JSON text inside the config.
  await control.setRemoteConfig({
    network_timeout_config: JSON.stringify({
      networkRetryValue: { retryEnabled: false, retryCount: 0 },
      API_TIMEOUT_BASE_CONFIGS: { PAGE_FETCH_TIMEOUT: 2000 },
    }),
  });
  await page.goto('/app/?page=/dev/start');
  // A page that is opened before the app has fetched its settings could still run with another
  // time limit, so the test waits for the event of that fetch.
  await expect
    .poll(() => page.evaluate(() => window.phone.events.map(({ name }) => name)))
    .toContain('FB_REMOTE_CONFIG_FETCH');
  // Every answer takes 3 seconds, which is more than the limit of 2. If the third attempt
  // succeeds, its limit must have grown beyond 3 seconds.
  await control.addRule({ page: '/demo/one', delay: 3000 });
  await tap(page, 'Two pages');
  // The second attempt has as little time as the first. The third one has enough.
  for (const fetches of [2, 3]) {
    // In the first round this is the time-out of the request that the tap made, in the second
    // round that of the first "Try again".
    await expect(page.getByText('Low connectivity')).toBeInViewport();
    await page.getByText('Try again').click();
    await expect.poll(() => fetchesOf(control, '/demo/one')).toBe(fetches);
  }
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  await pressBack(page);
  await expect(startPage(page)).toBeInViewport();
});
