import { expect, test } from './fixtures.ts';
import { movedViews, watchMoves } from './movedViews.ts';
import { fetchesOf, pressBack } from './page.ts';
import { dragFinger, scrollTo } from './touch.ts';

test('a carousel turns with a swipe, lets the page scroll, and opens an offer with a tap', async ({
  page,
}) => {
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

test('an offer can be shared with its picture several times', async ({ page }) => {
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

test('no widget moves when the code or the pictures of a page arrive late', async ({ page }) => {
  await watchMoves(page);
  let files = 0;
  await page.route('**/_expo/static/js/**', async (route) => {
    files += 1;
    // On a slow network, files arrive late and in another order.
    await page.waitForTimeout((files % 4) * 100);
    await route.continue();
  });
  const { promise: arrival, resolve: letArrive } = Promise.withResolvers<void>();
  await page.route('**/images/**', async (route) => {
    await arrival;
    await route.continue();
  });
  await page.goto('/app/?page=/dev/widgets?all');
  await expect(page.getByText('Offer 1')).toBeVisible();
  letArrive();
  expect(await movedViews(page)).toEqual([]);
});

test('a switch keeps its new state unless the server refuses the change', async ({ page }) => {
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

test('a scrolled list loads more rows, even after a failure, and shows no row twice', async ({
  page,
  control,
}) => {
  await control.addRule({ action: 'DEV__MORE', status: 500, times: 1 });
  await page.goto('/app/?page=/dev/widgets/payments-by-month');
  await expect(page.getByText('1 June, page 1', { exact: true })).toBeVisible();
  // The list asks for more whenever its end comes into view, so after the failure the user scrolls
  // up and down again.
  await expect(async () => {
    await scrollTo(page, page.getByText('1 June, page 1', { exact: true }), -3000);
    await page.mouse.wheel(0, 10_000);
    await expect(page.getByText('12 April, page 3')).toBeAttached({ timeout: 2000 });
  }).toPass();
  for (const month of ['June', 'May', 'April']) {
    await expect(page.getByText(month, { exact: true })).toHaveCount(1);
  }
  await expect(page.getByText(/^1 May,/)).toHaveCount(2);
});

test('the button below a new user’s accounts is hidden while another page covers them', async ({
  page,
}) => {
  await page.goto('/app/?page=/upi/onboard/link_upi_accounts');
  const goOn = page.getByRole('button', { name: 'Continue' });
  await expect(goOn).toBeInViewport();
  await page.getByText('State Bank of India XX1001').click();
  await expect(page.getByText('Bank accounts')).toBeInViewport();
  await expect(goOn).toBeHidden();
  await pressBack(page);
  await expect(goOn).toBeInViewport();
});

test('a tap on the arrow of the card that replaces missing accounts opens its page', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/widgets/accounts');
  await page
    .getByRole('button', { name: 'No answer, try again' })
    .first()
    .click({ position: { x: 290, y: 24 } });
  await expect(page.getByText('Bill paid')).toBeInViewport();
});

test('a refused permission leads to the settings, and the page goes on once it is given', async ({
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

test('an announcement that has ended is fetched again once, and not while another page covers it', async ({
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
