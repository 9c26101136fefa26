/*
 * Checks the page of recharge plans: its search, its filters, the header that gives way to the
 * list, and the layout on a low screen. Each test calls open first, which ends with the category
 * "Popular" chosen, so the later steps start from a known state. The position of the search field
 * shows where the header is: a test measures it at rest, and later expects it either HEIGHT pixels
 * higher or back at the same place.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './fixtures.ts';
import { pressBack, tap } from './page.ts';
import { dragFinger, tapTwice } from './touch.ts';

const field = (page: Page) => page.getByPlaceholder('Search by amount or validity');
const category = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const details = (page: Page) => page.getByRole('button', { name: /^View details/ });
/**
 * The exact match matters, because "Filter" is also the beginning of "Filter, in use" and a part
 * of the names of the buttons that remove a filter.
 */
const filterButton = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const topOf = async (page: Page) => (await field(page).boundingBox())?.y ?? 0;
const isChosen = (page: Page, name: string) =>
  expect(category(page, name)).toHaveAttribute('aria-selected', 'true');

/** The height of the header, which moves away to make room for the plans. */
const HEIGHT = 102;

async function open(page: Page) {
  await page.goto('/app/?page=/dev/recharge');
  await tap(page, 'Ravi Menon');
  await isChosen(page, 'Popular');
}

// The second entry is the name of a locator's method, so that [press]() below calls click() for
// the mouse and tap() for the finger.
for (const [kind, press] of [
  ['mouse', 'click'],
  ['finger', 'tap'],
] as const) {
  test(`a search covers the plans of all categories, and a ${kind} opens the plan that it presses`, async ({
    page,
  }) => {
    await open(page);
    // This has to be measured before the field is pressed, because the press moves the field. With
    // a top of 150, the field must end at 150 - 102 = 48.
    const top = await topOf(page);
    await category(page, 'Data')[press]();
    await isChosen(page, 'Data');
    await field(page)[press]();
    await expect.poll(() => topOf(page)).toBe(top - HEIGHT);
    await page.keyboard.type('2 GB');
    await expect(category(page, 'Data')).toBeHidden();
    await expect(page.getByText('Discontinued').first()).toBeVisible();

    // This plan is far down, because a list that lost its place would move it away during the
    // press.
    await details(page).last().scrollIntoViewIfNeeded();
    // The label identifies the plan after the press, too. From "View details, ₹299, 28 days", the
    // expression below takes "₹299", and the page that opens must then say "Recharge ₹299".
    const name = (await details(page).last().getAttribute('aria-label')) ?? '';
    const link = page.getByRole('button', { name, exact: true }).first();
    // The mouse button stays down for 150 ms, which gives the list time to move the plan away
    // between press and release if it loses its place.
    await (kind === 'mouse' ? link.click({ delay: 150 }) : link.tap());
    const price = /₹\d+/.exec(name)?.[0];
    await expect(page.getByText(`Recharge ${price}`, { exact: true })).toBeVisible();
    await pressBack(page);
    await expect(page.getByText('Plan Details')).toBeHidden();

    await page.getByRole('button', { name: 'Clear' })[press]();
    // Clearing the search doesn't return to "Data", which was chosen before it, but to "Popular".
    await isChosen(page, 'Popular');
    await field(page).fill('zzz');
    await expect(page.getByText('No results found')).toBeVisible();
  });
}

test('each filter can be removed, and a second tap on "Apply" doesn’t close the page below', async ({
  page,
}) => {
  await open(page);
  await filterButton(page, 'Filter').press('Enter');
  await expect(page.getByText('Filter by')).toBeInViewport();
  // The sheet takes the focus. Its handle comes first, then its categories.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await expect(category(page, 'Amount')).toBeFocused();
  await page.getByRole('checkbox', { name: '₹100 to ₹299' }).tap();
  await category(page, 'Validity').tap();
  await page.getByRole('checkbox', { name: '28 days' }).tap();
  await tapTwice(page, 'Apply');
  await expect(page.getByText('Filter by')).toBeHidden();
  // Finding this button shows that the plans are still open after both taps. It also has to come
  // before the loop, because all() takes the links that exist at that moment and doesn't wait.
  await expect(filterButton(page, 'Filter, in use')).toBeVisible();
  for (const link of await details(page).all()) {
    // The pattern accepts ₹100 to ₹299, the range of the chosen filter: ₹99 has too few digits,
    // and ₹300 starts with the wrong one.
    await expect(link).toHaveAccessibleName(/^View details, ₹[12]\d\d, 28 days$/);
  }

  await filterButton(page, 'Remove the filter ₹100 to ₹299').tap();
  await expect(filterButton(page, 'Remove the filter 28 days')).toBeVisible();
  await filterButton(page, 'Remove the filter 28 days').press('Enter');
  await isChosen(page, 'Popular');
  await expect(filterButton(page, 'Filter')).toBeVisible();
});

test('the header moves away while the plans are scrolled, and returns with another category', async ({
  page,
}) => {
  await open(page);
  const top = await topOf(page);
  // A search by role skips what is hidden from screen readers, so the count of 0 below means more
  // than that the button was scrolled out of view.
  const change = page.getByRole('button', { name: 'Change' });
  await expect(change).toBeVisible();
  await details(page).first().tap({ trial: true }); // waits until the plans take touches
  await dragFinger(page, { x: 180, y: 700 }, { y: -400 });
  await expect.poll(() => topOf(page)).toBe(top - HEIGHT);
  // Screen readers must skip the header while it can't be seen.
  await expect(change).toHaveCount(0);

  await category(page, 'Roaming').press('Space');
  await expect.poll(() => topOf(page)).toBe(top);
  await expect(details(page)).toHaveCount(2);
  await expect(details(page).first()).toBeInViewport();
  await expect(change).toBeVisible();
});

test('on a low screen the search bar doesn’t cover the header', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  await open(page);
  const change = await page.getByRole('button', { name: 'Change' }).boundingBox();
  // A missing button gives NaN, for which the comparison fails, so the test can't pass without a
  // header. With a button at 60 that is 30 high, the search field may start at 90 or lower.
  expect((change?.y ?? NaN) + (change?.height ?? NaN)).toBeLessThanOrEqual(await topOf(page));
});
