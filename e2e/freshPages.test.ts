import { ACCOUNTS_PAGE } from '../backend/pages/bankAccounts.ts';
import type { PageFetchRequest, PageResponse, Slot } from '../src/network/wire/page.ts';
import type { CardSummaryListData } from '../src/network/wire/widget.ts';
import { expect, test } from './fixtures.ts';
import {
  callsOf,
  fetchesOf,
  holdAnswers,
  openLink,
  pressBack,
  sees,
  tap,
  untilDrawn,
} from './page.ts';
import { pinPage, submitPin } from './paying.ts';

/** The places in which a page can show the card of an account. */
const places: Record<string, (slot: Slot, card: object) => Slot> = {
  'a list': (slot, card) => withData(slot, { renderableComponents: [card] }),
  'a strip': (slot, card) =>
    withData(slot, { renderableComponents: [card], orientation: 'LANDSCAPE' }),
  'a group list': (slot, card) =>
    withData(slot, { items: [{ renderableComponent: card }] }, 'SECTION_LIST_WIDGET'),
  'the bar below the page': (slot, card) => ({
    ...withData(slot, { renderableComponents: [card] }),
    layoutParams: { inBottomBar: true },
  }),
};

function withData(slot: Slot, data: object, type = slot.widget?.type ?? ''): Slot {
  return { ...slot, widget: { type, data } };
}

const CHECK = 'KVUPI__BANK_ACCOUNT_CHECK_BALANCE';

for (const [name, place] of Object.entries(places)) {
  test(`a fresh page is not drawn while a card in ${name} waits for a UPI PIN or an answer`, async ({
    page,
    control,
  }) => {
    let arrival = Promise.resolve();
    await page.route('**/page/fetch', async (route) => {
      const { pageUri } = route.request().postDataJSON() as PageFetchRequest;
      if (pageUri !== ACCOUNTS_PAGE) {
        return route.continue();
      }
      const response = await route.fetch();
      const answer = (await response.json()) as { RESPONSE: PageResponse };
      const list = answer.RESPONSE.slots?.find(({ elementId }) => elementId === 'accounts');
      const cards = list?.widget?.data as CardSummaryListData | undefined;
      const [card = {}] = cards?.renderableComponents ?? [];
      answer.RESPONSE.slots = list && [place(list, card)];
      await arrival;
      return route.fulfill({ response, json: answer });
    });
    /**
     * Holds the next fresh page back. The returned function lets it come, and waits for the app.
     */
    function holdBack() {
      const { promise, resolve } = Promise.withResolvers<void>();
      arrival = promise;
      return async () => {
        const fresh = page.waitForResponse('**/page/fetch');
        resolve();
        await fresh;
        await untilDrawn(page);
      };
    }
    const open = () => openLink(page, `kavora://app${ACCOUNTS_PAGE}`);
    await page.goto('/app/?page=/dev/start');
    await sees(page, 'Every page that this server knows');
    await open();
    await sees(page, 'Check balance');
    await pressBack(page);

    let arrive = holdBack();
    await open();
    await tap(page, 'Check balance');
    await expect(pinPage(page)).toBeVisible();
    await arrive();
    await control.clearRequests();
    await submitPin(page);
    await sees(page, 'Go to home');
    await expect(page.getByText(/^₹[\d,.]+$/).last()).toBeInViewport();
    // The page that was held back is older than the call, so the app asks for another one.
    await expect.poll(() => fetchesOf(control, ACCOUNTS_PAGE)).toBeGreaterThan(0);

    arrive = holdBack();
    const letBalanceCome = await holdAnswers(page, CHECK);
    await pressBack(page);
    await tap(page, 'Check balance');
    await submitPin(page);
    await expect.poll(() => callsOf(control, CHECK)).toHaveLength(2);
    await arrive();
    // A loader stands in place of the button.
    await expect(page.getByText('Check balance')).toHaveCount(0);
    await letBalanceCome();
    await sees(page, 'Go to home');
    expect(await callsOf(control, CHECK)).toHaveLength(2);
  });
}
