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
import { pressBack, setNetwork, tap } from './page.ts';

const handshakeData = { at: 'token', rt: 'token', bank: 'State Bank' };

/** Opens a web page from a form that has a link to it. */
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
  await openWebPage(page);
}

async function openWebPage(page: Page) {
  await page.getByText('Open the web page').click();
  // A page that has just opened takes no touches, and Playwright can't tell that something covers a
  // frame.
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

test('the app’s own website gets the user’s tokens, and the sites that it links to don’t', async ({
  page,
  control,
}) => {
  const requestContext = { url: '/rewards', note: 'from </script> "the" app' };
  await openFrom(page, control, action('CX__OPEN_WEB_VIEW', { params: { requestContext } }));
  await expect(startData(page)).toContainText(/"at":".+"rt":".+"base_url":/);
  await expect(startData(page)).toContainText(JSON.stringify({ requestContext }).slice(1, -1));

  for (const link of ['The foreign site', 'The foreign site in a new window']) {
    await tap(webPage(page), link);
    await expect(startData(page)).toHaveText('none');
    await tap(webPage(page), 'Close');
    await tap(webPage(page), 'Help of Kavora');
    await expect(startData(page)).toContainText('"at":');
  }
  await tap(webPage(page), 'Post no JSON');
  // The second click must not close the page below.
  await webPage(page)
    .getByText('Close')
    .evaluate((button: HTMLElement) => {
      button.click();
      button.click();
    });
  await expect(page.locator('iframe')).toHaveCount(0);
  await page.getByText('Open the web page').click();
  await expect(page.locator('iframe')).toHaveCount(1);
});

test('a link on the app’s own website can open a page of the app', async ({ page, control }) => {
  const requestContext = { url: '/rewards' };
  await openFrom(page, control, action('CX__OPEN_WEB_VIEW', { params: { requestContext } }));
  await tap(webPage(page), 'A page of the app');
  await expect(page.getByText('Pay a bill')).toBeInViewport();
  await expect(page.locator('iframe')).toHaveCount(0);
});

test('a bank’s website gets no tokens, and what the user sends there fills the app’s form', async ({
  page,
  control,
  backend,
}) => {
  const url = `${foreignWebsite(backend.origin)}/homepage`;
  const opening = { url, params: { handshakeData } };
  await openFrom(page, control, action('CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN', opening));
  await expect(startData(page)).toHaveText('{"bank":"State Bank"}');
  await webPage(page).getByLabel('Last 6 digits').fill('123456');
  await webPage(page).getByLabel('Valid until').fill('1230');

  await setNetwork(page, 'offline');
  await expect(page.getByText('Internet is not available')).toBeInViewport();
  await setNetwork(page, 'wifi');
  await expect(page.getByText('Internet is not available')).toBeHidden();
  await tap(webPage(page), 'Send to the app');
  await tap(webPage(page), 'Close');
  await expect(startData(page)).toBeInViewport();
  await pressBack(page);
  await expect(page.getByRole('textbox', { name: 'Card' })).toHaveValue('123456');
});

test('a bank gives the details of the card to the form, and leads back to the app', async ({
  page,
  control,
  backend,
}) => {
  const url = `${foreignWebsite(backend.origin)}/set-pin`;
  await openFrom(page, control, action('CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN', { url }));
  await webPage(page).getByRole('link', { name: 'Back to the app' }).click();
  await expect(page.locator('iframe')).toHaveCount(0);

  await openWebPage(page);
  const send = webPage(page).getByRole('button', { name: 'Send to the app' });
  await send.click();
  await expect(send).toBeHidden();
  await tap(webPage(page), 'Go back to the app');
  await expect(page.locator('iframe')).toHaveCount(0);
  await expect(page.getByRole('textbox', { name: 'Card' })).toHaveValue('482913');
});

test('a web page from the app’s own origin can’t read the app’s storage', async ({
  page,
  control,
  backend,
}) => {
  const url = foreignWebsite(backend.origin);
  await openFrom(page, control, action('CLIENT_INVOKE_AXIS_FOR_SET_UPI_PIN', { url }));
  await tap(webPage(page), 'Where the app comes from');
  await expect(page.locator('iframe')).toHaveAttribute('src', `${backend.origin}/`);
  const reading = webPage(page)
    .locator('body')
    .evaluate(() => localStorage.length);
  await expect(reading).rejects.toThrow('sandboxed');
});
