/*
 * Builds the placeholder pages out of lists of blank cards, once, when the module is first loaded.
 */
import type { Slot } from '@/network/wire/page';
import type { CardSummaryListData } from '@/network/wire/widget';
import type { PlaceholderPage } from './placeholderPages';

/** Repeats one item to fill a list of a placeholder page. */
export function pushItemNTimes<Item>(item: Item, count: number): Item[] {
  // The entries are all the same object, so a change to one would show in each. A negative count
  // gives an empty list.
  return Array.from({ length: Math.max(0, count) }, () => item);
}

/**
 * These constants call functions declared further down, which works only because function
 * declarations are hoisted. As `const` arrow functions, they would throw here.
 */
export const BANK_SELECTION = placeholder('BANK_SELECTION_MOCK', cards('banks', 8));
export const HOMEPAGE = placeholder('HOMEPAGE_MOCK', cards('payments', 2), cards('offers', 4));
export const CASH_TAB = placeholder('CASH_TAB_MOCK', cards('cash', 3));

function placeholder(requestId: string, ...slots: Slot[]): PlaceholderPage {
  return { 'REQUEST-ID': requestId, RESPONSE: { pageData: {}, pageMeta: {}, slots } };
}

function cards(elementId: string, count: number): Slot {
  const text = { value: { type: 'RichTextValue', text: ' ' } };
  const card = { value: { viewType: 'RICH_CARD', title: text, description: text } };
  const data: CardSummaryListData = { renderableComponents: pushItemNTimes(card, count) };
  return { slotType: 'WIDGET', elementId, widget: { type: 'CARD_SUMMARY_LIST', data } };
}
