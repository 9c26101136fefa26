/*
 * Checks, with real touches, what a long list of contacts does while it scrolls, filters and is
 * tapped. Both tests start from `open`, which leaves a list of 300 contacts that already takes
 * touches. One then follows which heading lies on top, the other changes the rows between finger
 * down and finger up.
 */
import type { Page } from '@playwright/test';
import {
  contactField as field,
  contactRow as row,
  setPermission,
  takesTouches,
} from './contacts.ts';
import { expect, test } from './fixtures.ts';
import { tap } from './page.ts';
import { dragFinger, scrollTo } from './touch.ts';

async function open(page: Page) {
  await page.goto('/app/?page=/dev/contacts');
  await setPermission(page, 'granted');
  await page.evaluate(() => window.phone.modules.ContactsModule.change({ size: 300 }));
  await tap(page, 'Pay a contact');
  await takesTouches(page, /^Ravi Menon, \+91 98765 00001/);
}

test('the heading of a long list stays on top, and each new search begins at the top of its results', async ({
  page,
}) => {
  await open(page);
  const box = await page.getByRole('heading', { name: 'Recents' }).boundingBox();
  // Asks what is drawn at a fixed point, 5 pixels inside the first place of the heading. An
  // element that only exists below another one would not pass.
  const topHeading = () =>
    page.evaluate(
      ([x = 0, y = 0]) => document.elementFromPoint(x, y)?.textContent,
      [(box?.x ?? 0) + 5, (box?.y ?? 0) + 5],
    );
  await dragFinger(page, { x: 180, y: 600 }, { y: -100 });
  await expect(field(page)).not.toBeFocused();
  expect(await topHeading()).toBe('Recents');

  const last = row(page, /\+91 71760 12349$/);
  await scrollTo(page, last, 20_000);
  expect(await topHeading()).toBe('Contacts');

  await field(page).click();
  await page.keyboard.type('ra');
  await expect(field(page)).toHaveValue('ra');
  await expect(page.getByRole('heading', { name: 'Recents' })).toBeInViewport();
  await expect(row(page, /^Ravi Menon/)).toBeInViewport();
});

test('the contact that the finger came down on is paid, even if the list changes under it', async ({
  page,
}) => {
  await open(page);
  const { x = 0, y = 0 } = (await row(page, /^Ravi Menon/).boundingBox()) ?? {};
  const browser = await page.context().newCDPSession(page);
  // The touch is sent in two halves, because a whole tap would leave no moment for the list to
  // change. Typing "z" in between brings up other rows, yet Ravi's payment has to open.
  await browser.send('Input.dispatchTouchEvent', {
    type: 'touchStart',
    touchPoints: [{ x: x + 80, y: y + 20 }],
  });
  await page.keyboard.type('z');
  await expect(row(page, /^Zoya Khan/)).toBeVisible();
  await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await expect(page.getByText('UPI ID: ravi@kavora')).toBeVisible();
});
