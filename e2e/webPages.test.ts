import type { Page } from '@playwright/test';
import { action } from '../backend/builders/action.ts';
import { formSlot, textBox } from '../backend/builders/form.ts';
import { page as pageOf } from '../backend/builders/page.ts';
import { foreignWebsite } from '../backend/builders/websites.ts';
import { richText } from '../backend/builders/widgets.ts';
import type { BackendControl } from '../backend/control/createControl.ts';
import type { Action } from '../src/network/wire/action.ts';
import type { ActionFieldValue } from '../src/network/wire/form.ts';
import { expect, test } from './fixtures.ts';

const handshakeData = { at: 'token', rt: 'token', bank: 'State Bank' };

/** Opens the app on a form that leads to a web page. */
async function openFrom(page: Page, control: BackendControl, opening: Action) {
  const link: ActionFieldValue = {
    formFieldType: 'ACTION',
    name: 'link',
    title: richText('Open the web page'),
    next: { value: {}, action: opening },
  };
  const card = textBox('cardNumber', 'Card', { inputType: 'MASKED_NUMBER', mask: 'XX' });
  const form = formSlot('card', [card, link]);
  await control.addRule({
    page: '/form',
    envelope: { RESPONSE: pageOf({ pn: 'Form', pgid: 'form' }, [form]) },
  });
  await page.goto('/app/?page=/form');
  await page.getByText('Open the web page').click();
  // A page that has just come takes no touches, and Playwright doesn't see what covers a frame.
  await expect
    .poll(() =>
      page.locator('iframe').evaluate((frame) => {
        const { x, y } = frame.getBoundingClientRect();
        return document.elementFromPoint(x + 5, y + 5) === frame;
      }),
    )
    .toBe(true);
}

const webPage = (page: Page) => page.frameLocator('iframe');
const startData = (page: Page) => webPage(page).locator('#bridgeData');
const tap = (page: Page, text: string) => webPage(page).getByText(text, { exact: true }).click();

test('the own website gets everything and can act, sites that it leads to can do neither', async ({
  page,
  control,
}) => {
  const requestContext = { url: '/rewards', note: 'from </script> "the" app' };
  await openFrom(page, control, action('CX__OPEN_WEB_VIEW', { params: { requestContext } }));
  await expect(startData(page)).toContainText(/"at":".+"rt":".+"base_url":/);
  await expect(startData(page)).toContainText(JSON.stringify({ requestContext }).slice(1, -1));

  for (const link of ['The foreign site', 'The foreign site in a new window']) {
    await tap(page, link);
    await expect(startData(page)).toHaveText('none');
    await tap(page, 'Close');
    await tap(page, 'Help of Kavora');
    await expect(startData(page)).toContainText('"at":');
  }
  await tap(page, 'Post no JSON');
  // Twice in a row: the page below stays.
  await webPage(page)
    .getByText('Close')
    .evaluate((button: HTMLElement) => {
      button.click();
      button.click();
    });
  await expect(page.locator('iframe')).toHaveCount(0);
  await expect(page.getByText('Open the web page')).toBeInViewport();
});

test('a link of the own website opens the page of the app', async ({ page, control }) => {
  const requestContext = { url: '/rewards' };
  await openFrom(page, control, action('CX__OPEN_WEB_VIEW', { params: { requestContext } }));
  await tap(page, 'A page of the app');
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  await expect(page.locator('iframe')).toHaveCount(0);
});

test('a bank’s page gets no tokens, and what is sent there fills the form that led to it', async ({
  page,
  control,
  backend,
}) => {
  const url = `${foreignWebsite(backend.origin)}/homepage`;
  const opening = { url, params: { handshakeData } };
  await openFrom(page, control, action('CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN', opening));
  await expect(startData(page)).toHaveText('{"bank":"State Bank"}');
  await webPage(page).getByLabel('Last digits').fill('123456');

  const changeNetwork = (network: 'offline' | 'wifi') =>
    page.evaluate((value) => window.phone.modules.Connectivity.change({ network: value }), network);
  await changeNetwork('offline');
  await expect(page.getByText('Internet is not available')).toBeInViewport();
  await changeNetwork('wifi');
  await expect(page.getByText('Internet is not available')).toBeHidden();
  await tap(page, 'Send to the app');
  await tap(page, 'Close');
  await expect(startData(page)).toBeInViewport();
  await page.evaluate(() => window.phone.pressBack());
  await expect(page.getByRole('textbox', { name: 'Card' })).toHaveValue('123456');
});

test('a page from where the app comes from can’t read the app’s storage', async ({
  page,
  control,
  backend,
}) => {
  const url = foreignWebsite(backend.origin);
  await openFrom(page, control, action('CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN', { url }));
  await tap(page, 'Where the app comes from');
  await expect(page.locator('iframe')).toHaveAttribute('src', `${backend.origin}/`);
  const reading = webPage(page)
    .locator('body')
    .evaluate(() => localStorage.length);
  await expect(reading).rejects.toThrow('sandboxed');
});
