/*
 * Checks scanning: the scanner in the card at home, the full-screen one, and pictures from the
 * gallery. The tests put a code in front of the simulated camera with showCode, then look at the
 * page that opens and often at what the server was sent. A code stays in view until it is replaced
 * or showNothing removes it, which some tests rely on and others have to undo. The camera at home
 * stops by itself, so openHome waits until it is live, and reopenCamera turns it on again.
 */
import type { Page } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import { expect, test } from './fixtures.ts';
import {
  ASHA,
  callsOf,
  holdAnswers,
  moveTo,
  openLink,
  press,
  pressBack,
  signIn,
  untilDrawn,
} from './page.ts';

const SHOP = 'upi://pay?pa=shop.acme@okbizaxis&pn=ACME%20STORES&mc=5413&am=500&mam=100';

const card = (page: Page) => page.getByRole('button', { name: 'Scan any QR' });
const pill = (page: Page) => page.getByRole('button', { name: 'zeniUPI' });
const scanner = (page: Page) => page.getByRole('dialog', { name: 'Scanner' });

/** The button for the torch. The scanner's card at home has it only while the camera is on. */
const torch = (page: Page) => page.getByRole('button', { name: 'Torch' });
/**
 * The torch tells whether the camera is on. The second check is needed because a page without any
 * scanner would have no torch either.
 */
async function seesCard(page: Page, picture: 'live' | 'artwork') {
  await expect(torch(page)).toHaveCount(picture === 'live' ? 1 : 0);
  await expect(page.getByText('Pay a contact', { exact: true })).toBeInViewport();
}

const showCode = (page: Page, code: string) =>
  page.evaluate(
    (text) => window.phone.modules.QRScannerModule.change({ inView: 'code', code: text }),
    code,
  );
const showNothing = (page: Page) =>
  page.evaluate(() => window.phone.modules.QRScannerModule.change({ inView: 'nothing' }));

async function scroll(page: Page, distance: number) {
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, distance);
}

async function openHome(page: Page) {
  await signIn(page, ASHA);
  await seesCard(page, 'live');
}

/** Leaves the app and returns, which turns the camera on. The app can miss a very short absence. */
async function reopenCamera(page: Page) {
  // If the app missed the absence, the torch doesn't appear within 3 seconds, and the whole block
  // runs again with a new absence.
  await expect(async () => {
    await moveTo(page, 'background');
    await moveTo(page, 'active');
    await expect(torch(page)).toBeInViewport({ timeout: 3000 });
  }).toPass();
}

/** Waits for the payee's amount page, which has to send the server what was scanned. */
async function seesAmountPage(page: Page, control: BackendControl, vpa: string, scanned: object) {
  await expect(page.getByText(`UPI ID: ${vpa}`)).toBeInViewport();
  const requestContext = expect.objectContaining({ mode: 'SCAN', ...scanned }) as object;
  // The request may arrive after the page is drawn, hence the polling. Other requests and further
  // fields are ignored.
  await expect
    .poll(async () => (await control.requests()).map(({ body }) => body))
    .toContainEqual(expect.objectContaining({ requestContext }));
  // One test scans the same code twice. Without clearing, the request of the first scan would
  // satisfy the second check.
  await control.clearRequests();
}

test('the scanner at home stops after a while, and becomes a small button when the page is scrolled', async ({
  page,
}) => {
  await openHome(page);
  // Nothing is done between the two checks: the camera has to go off by itself.
  await seesCard(page, 'artwork');
  await scroll(page, 500);
  await pill(page).click();
  await expect(scanner(page)).toBeVisible();
  await pressBack(page);
  await expect(scanner(page)).toBeHidden();

  await scroll(page, -500);
  // Scrolling back to the card doesn't turn the camera on. That takes leaving the app and
  // returning.
  await seesCard(page, 'artwork');
  await reopenCamera(page);
});

test('a code opens the amount page, both from the scanner at home and from the full-screen one', async ({
  page,
  control,
}) => {
  await openHome(page);
  await showCode(page, SHOP);
  const scanned = { paymentAddress: SHOP, source: 'CAMERA' };
  await seesAmountPage(page, control, 'shop.acme@okbizaxis', scanned);

  // The code is taken out of view first, so that the next scanner starts without one and the
  // second scan is due to showCode below.
  await showNothing(page);
  await pressBack(page);
  await seesCard(page, 'artwork');
  // The double click must not open two scanners, one of which would remain after the scan.
  await card(page).dblclick({ position: { x: 20, y: 20 } });
  await expect(scanner(page)).toBeVisible();
  await showCode(page, SHOP);
  await seesAmountPage(page, control, 'shop.acme@okbizaxis', scanned);
  await expect(scanner(page)).toBeHidden();
});

test('the amount is drawn once until the server has described the payee', async ({ page }) => {
  // The hook has to exist before the app's scripts run, because React looks for it while it loads.
  await page.addInitScript(() => {
    const drawings = new Set<unknown>();
    Object.assign(window, {
      drawings,
      // React reports its commits to the developer tools, even in a release build.
      __REACT_DEVTOOLS_GLOBAL_HOOK__: {
        supportsFiber: true,
        inject: () => 1,
        // This runs after each commit, including those that don't concern the field. React makes a
        // new props object when it draws an element again, and the set counts each object once, so
        // its size is the number of drawings.
        onCommitFiberRoot: () => {
          // An element keeps the props of its last drawing.
          const field = document.querySelector('[aria-label="Amount in rupees"]') ?? {};
          // React stores the props under a key with a random ending, so the key is found by its
          // beginning.
          const [, props] =
            Object.entries(field).find(([key]) => key.startsWith('__reactProps')) ?? [];
          if (props) {
            drawings.add(props);
          }
        },
      },
    });
  });
  await openHome(page);
  // The answer is held back before the code is shown, or it could arrive before the drawings are
  // counted.
  const describePayee = await holdAnswers(page, '/txn/amt/v3');
  await showCode(page, SHOP);
  await expect(page.getByRole('button', { name: /^Pay from/ })).toBeInViewport();
  // A needless second drawing gets the time to happen before the count.
  await untilDrawn(page);
  expect(await page.evaluate('drawings.size')).toBe(1);
  await describePayee();
});

test('the server is asked about a scanned mandate once, even if two open pages have a scanner', async ({
  page,
  control,
}) => {
  await openHome(page);
  // The linked page opens above home, which stays open, so two pages with a scanner now exist.
  await openLink(page, 'kavora://app/demo/scan');
  await expect(page.getByText('Pay again')).toBeInViewport();
  // The full-screen scanner reports its codes to all open pages.
  await press(page, 'Scan');
  await expect(scanner(page)).toBeVisible();
  await showCode(page, 'upi://mandate?pa=music@kavora');
  await expect(page.getByText('This is a regular payment')).toBeInViewport();
  // Both pages hear of the code, but one call is allowed. The text above is awaited first, so that
  // the scan has been dealt with.
  expect(await callsOf(control, 'KVUPI__QR_SCAN_AND_PAY')).toHaveLength(1);
});

test('a page that is scrolled a little covers its scanner completely', async ({ page }) => {
  await openHome(page);
  await openLink(page, 'kavora://app/demo/scan');
  await page.getByText('Pay again').hover();
  await page.mouse.wheel(0, 60);
  // Home lies below with the same texts and buttons, so last() picks those of the upper page.
  await expect(page.getByText('Pay a bill').last()).toBeInViewport();
  await pill(page).last().click();
  await expect(scanner(page)).toBeVisible();
});

async function closeInvalidCode(page: Page) {
  const title = page.getByText("We couldn't scan this QR");
  await expect(title).toBeInViewport();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(title).toBeHidden();
}

test('a code that is no payment code is refused, and the reason is reported', async ({ page }) => {
  const reasons = () =>
    page.evaluate(() =>
      window.phone.events
        .filter(({ name }) => name === 'qr_scan_failed_bs_load')
        .map(({ attributes }) => attributes.failure_reason),
    );
  await openHome(page);
  await showCode(page, 'https://example.com');
  await closeInvalidCode(page);

  // The code is still in front of the camera, so the full-screen scanner reads it without another
  // showCode.
  await card(page).click({ position: { x: 20, y: 20 } });
  await closeInvalidCode(page);
  // The two scans of one address must yield both reasons. As sets, they are compared without
  // regard to order or repetition.
  expect(new Set(await reasons())).toEqual(new Set(['unrecognized_format', 'external_web_url']));
});

test('the user’s own code is saved as a photo, which can be scanned from the gallery', async ({
  page,
  control,
}) => {
  const photos = page.getByRole('dialog', { name: 'Photos' });
  await openHome(page);
  await openLink(page, 'kavora://app/upi/my_qr?amount=250');
  await press(page, 'Download QR code');
  await expect(page.getByText('QR downloaded successfully in gallery!')).toBeVisible();
  await pressBack(page);
  await expect(page.getByText('My QR')).toBeHidden();

  await reopenCamera(page);
  await page.getByRole('button', { name: 'Gallery' }).click();
  // The photo that was just saved is expected to come first.
  await photos.getByRole('button').first().click();
  // The amount 250 from the link returns as am=250.00, so the saved picture carries the amount as
  // well as the user's address and name.
  await seesAmountPage(page, control, '9000000001@kavora', {
    paymentAddress: 'upi://pay?pa=9000000001@kavora&pn=Asha%20Rao&am=250.00',
    source: 'GALLERY',
  });
});
