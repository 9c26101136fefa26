/*
 * Follows the contact picker from the request for access, through opening and searching, to a
 * choice and the way back. Each test sets the permission through `open` and then enters by one of
 * two links, which differ in what they show without access. Later steps depend on the state that
 * earlier ones leave, such as a refused permission or a scrolled header.
 */
import type { Locator, Page } from '@playwright/test';
import {
  contactField as field,
  contactRow as row,
  setPermission,
  takesTouches,
} from './contacts.ts';
import { expect, test } from './fixtures.ts';
import { moveTo, pressBack, tap } from './page.ts';
import { tapTwice } from './touch.ts';

const permissionCard = (page: Page) => page.getByText('Allow contacts access');

async function open(page: Page, result: 'denied' | 'granted', link: string) {
  await page.goto('/app/?page=/dev/contacts');
  await setPermission(page, result);
  await tap(page, link);
}

/**
 * The properties that React has drawn an element with, which are a new object after each drawing.
 */
const drawing = (view: Locator) =>
  view.evaluateHandle(
    (element) =>
      Object.entries(element).flatMap(([key, value]) =>
        key.startsWith('__reactProps') ? [value] : [],
      )[0],
  );

test('without access to the contacts only a typed number finds somebody, until the settings allow access', async ({
  page,
}) => {
  await open(page, 'denied', 'Pay a contact');
  await expect(permissionCard(page)).toBeVisible();
  await field(page).fill('9876512345');
  await expect(row(page, /^Naina Sethi/)).toBeVisible();
  await page.getByRole('button', { name: 'Clear' }).click();
  await expect(permissionCard(page)).toBeVisible();

  const allow = page.getByRole('button', { name: 'Allow', exact: true });
  const settings = page.getByRole('button', { name: 'Open settings' });
  // The first refusal leaves only the button that asks again. The way to the settings appears
  // after the second one.
  await allow.click();
  await expect(settings).toBeHidden();
  await allow.click();
  await expect(settings).toBeVisible();
  // The permission changes without the app being told. Going to the background and back stands for
  // a visit to the settings, after which the rows must appear without another tap.
  await setPermission(page, 'granted');
  await moveTo(page, 'background');
  await moveTo(page, 'active');
  await expect(settings).toBeHidden();
  await expect(row(page, /^Ravi Menon/)).toBeVisible();

  // Recharging lists a row even without access, next to the card. For a payment, a typed number
  // was needed.
  await open(page, 'denied', 'Recharge a contact');
  await expect(permissionCard(page)).toBeVisible();
  await expect(row(page, /^Asha Rao/)).toBeVisible();
});

test('a second tap on the button that opens the list of contacts chooses nobody', async ({
  page,
}) => {
  await open(page, 'granted', 'Pay a contact');
  await expect(row(page, /^Ravi Menon/)).toBeVisible();
  await page.goto('/app/');
  // This text shows that the scanner above the button has stopped. Until then the button moves.
  await expect(page.getByText('Enter UPI ID')).toBeVisible();
  await expect(page.getByText('Pay a contact', { exact: true })).toBeVisible();
  // The second tap lands where the new list has opened. Had it chosen a row, the search field
  // would not be there with the focus.
  await tapTwice(page, 'Pay a contact');
  await takesTouches(page, /^Ravi Menon/);
  await expect(field(page)).toBeFocused();
});

test('a search that is one widget of a page scrolls its own list', async ({ page }) => {
  await open(page, 'granted', 'Pay a contact');
  await page.goto('/app/?page=/txn/contacts');
  // The wheel acts on whatever is under the mouse, so the mouse has to be over the list first.
  await row(page, /^Jane Smith/).hover();
  await page.mouse.wheel(0, 5000);
  await expect(row(page, /^Tara Bose/)).toBeInViewport();
  // The field is still in view after 5000 pixels, so the list has scrolled and not the page around
  // it.
  await expect(field(page)).toBeInViewport();
});

test('the header moves away while the user scrolls or types, without being drawn again', async ({
  page,
}) => {
  await open(page, 'granted', 'Recharge a contact');
  await takesTouches(page, /^Ravi Menon/);
  const topOf = async () => (await field(page).boundingBox())?.y ?? 0;
  const top = await topOf();
  // An `ancestor` axis counts from the inside out, so [1] is the nearest element that is moved by
  // its style.
  const moved = field(page).locator('xpath=ancestor::*[contains(@style, "translateY")][1]');
  const drawn = await drawing(moved);

  // Playwright's `hover` could also scroll the views around the list.
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 100);
  // A scroll of 100 moves the header by 87.5, half of its full way of 175. The next 400 bring it
  // to 175 and no further.
  await expect.poll(topOf).toBe(top - 87.5);
  await page.mouse.wheel(0, 400);
  await expect.poll(topOf).toBe(top - 175);
  // The same properties object before and after means that React has not drawn the header again
  // while it moved.
  expect(await drawn.evaluate((before, now) => before === now, await drawing(moved))).toBe(true);
  await page.mouse.wheel(0, -500);
  await expect.poll(topOf).toBe(top);

  await field(page).click();
  await field(page).pressSequentially('ra');
  await expect.poll(topOf).toBe(top - 175);
  await row(page, /^Ravi Menon/).dblclick({ delay: 60 });
  await expect(page.getByText('9876500001', { exact: true })).toBeVisible();

  await pressBack(page);
  await expect(field(page)).toBeFocused();
  await expect(field(page)).toHaveValue('ra');
  // Read once, without polling: on the way back the header must already be where it was left, and
  // not slide there.
  expect(await topOf()).toBe(top - 175);
  await page.getByRole('button', { name: 'Clear' }).click({ delay: 100 });
  await expect.poll(topOf).toBe(top);
  await expect(field(page)).toHaveValue('');
});
