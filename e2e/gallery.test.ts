import type { Page } from '@playwright/test';
import { serverLooks } from '../src/gallery/serverLooks.ts';
import type { ResponseEnvelope } from '../src/network/wire/answer.ts';
import type { PageResponse } from '../src/network/wire/page.ts';
import { expect, test } from './fixtures.ts';
import { pressBack, untilDrawn } from './page.ts';
import { dragMouse } from './touch.ts';

/** The errors that the page reports, in a list that grows during the test. */
function complaintsOf(page: Page): string[] {
  const complaints: string[] = [];
  page.on('pageerror', (error) => complaints.push(String(error)));
  page.on('console', (message) => {
    if (message.type() === 'error') {
      complaints.push(message.text());
    }
  });
  return complaints;
}

test('every view draws without an error', async ({ page }) => {
  const complaints = complaintsOf(page);
  await page.goto('/app/?phone');
  await page.getByRole('button', { name: 'Open the gallery of views' }).click();
  const groups = page.getByRole('link');
  await expect(groups.first()).toBeVisible();

  for (const group of await groups.all()) {
    await expect(group).toBeVisible();
    const [title = ''] = await group.locator('> *').allTextContents();
    // A real tap would have to wait until the last screen has slid out of the way.
    await group.dispatchEvent('click');
    const heading = page.getByRole('heading', { name: title, exact: true });
    await expect(heading).toBeInViewport();
    // The gallery draws this text in place of a view that throws.
    await untilDrawn(page);
    await expect(page.getByText('This view failed.'), title).toHaveCount(0);
    for (const opener of await page.getByRole('button', { name: 'Open', exact: true }).all()) {
      await opener.dispatchEvent('click');
      await expect(heading).toBeHidden();
      await untilDrawn(page);
      await page.goBack();
      await expect(heading).toBeVisible();
    }
    await page.goBack();
    await expect(heading).toBeHidden();
  }
  expect(complaints).toEqual([]);
});

test('every sample of a widget draws without an error', async ({ page }) => {
  const complaints = complaintsOf(page);
  await page.goto('/app/?page=/dev/widgets');
  // Each link to samples names the type of their widget.
  const links = page.getByRole('button').filter({ hasText: /[A-Z]{4}(_V\d)?$/ });
  await expect(links.filter({ hasText: 'Swiper' })).toBeAttached();

  for (const link of await links.all()) {
    const answer = page.waitForResponse('**/page/fetch');
    await link.dispatchEvent('click');
    const { RESPONSE } = (await (await answer).json()) as ResponseEnvelope<PageResponse>;
    const names = RESPONSE?.slots?.flatMap(({ elementId }) =>
      elementId?.endsWith(', name') ? elementId.replace(', name', '') : [],
    );
    const lastSample = page.getByText(names?.at(-1) ?? 'As usual', { exact: true });
    await expect(lastSample).toBeAttached();
    await untilDrawn(page);
    await expect(page.getByText('Something went wrong')).toBeHidden();
    await pressBack(page);
    await expect(lastSample).not.toBeAttached();
  }
  expect(complaints).toEqual([]);
});

test('a sheet closes when it is dragged or flicked down, and by a tap beside it', async ({
  page,
}) => {
  const sheet = page.getByText('Remove this account?');
  /** Drags the sheet down by its handle, faster with fewer steps. */
  async function pull(distance: number, steps: number) {
    const handle = { x: 180, y: ((await sheet.boundingBox())?.y ?? 0) - 30 };
    await dragMouse(page, handle, { y: distance }, { steps });
  }
  const closings = [() => pull(200, 40), () => pull(60, 2), () => page.touchscreen.tap(180, 60)];

  await page.goto('/app/?gallery=sheets');
  for (const close of closings) {
    await page.getByRole('button', { name: 'Open', exact: true }).first().click();
    await expect(sheet).toBeInViewport({ ratio: 1 });
    // A busy machine can turn the flick into a slow pull, after which the sheet springs back.
    await expect(async () => {
      await sheet.click({ trial: true }); // waits until the sheet stands still
      await close();
      await expect(sheet).toBeHidden({ timeout: 2000 });
    }).toPass();
  }
});

test('the buttons of a card stay on it beside a long title', async ({ page }) => {
  await page.goto('/app/?gallery=cards');
  const title = page.getByText('Electricity bill of the second floor, December', { exact: true });
  await title.scrollIntoViewIfNeeded();
  await expect(page.getByText('Decline', { exact: true })).toBeInViewport({ ratio: 1 });
  await expect(page.getByText('Pay', { exact: true }).last()).toBeInViewport({ ratio: 1 });
});

/** The browser has no single value for two opposite sides, so one of them stands for both. */
const computedNames: Readonly<Record<string, string>> = {
  paddingHorizontal: 'paddingLeft',
  paddingVertical: 'paddingTop',
};

test('the browser draws a server style as a phone does', async ({ page }) => {
  await page.goto('/app/?gallery=styles');
  for (const [name, look] of Object.entries(serverLooks)) {
    const view = page.getByText(name, { exact: true }).locator('xpath=following-sibling::*[1]');
    const computed = await view.evaluate(
      (element, keys) => keys.map((key) => getComputedStyle(element)[key as 'gap']),
      Object.keys(look).map((key) => computedNames[key] ?? key),
    );
    const found = Object.entries(look).map(([key, value], index) => {
      const text = computed[index] ?? '';
      return [key, typeof value === 'number' ? parseFloat(text) : text];
    });
    expect(Object.fromEntries(found), name).toEqual(look);
  }
});
