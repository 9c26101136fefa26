/*
 * Checks how the pages of a grouped list are collected, without rendering anything. Each test
 * applies changes in order to a state from `firstPage`, or looks at that first state directly.
 * Every test entry with a card uses its id as the card's type, so the resulting cards can be
 * compared as a list of names. Requests are bare objects, as in `useGroupPages`, and only their
 * identity tells them apart.
 */
import type { ActionResponse } from '@/network/wire/answer';
import type { GroupListEntry, GroupListWidgetData } from '@/network/wire/list';
import { firstPage, groupPagesReducer, type GroupPages, type GroupPagesChange } from './groupPages';

const entry = (id: string, parentId?: string | null): GroupListEntry => ({
  id,
  parentId,
  renderableComponent: { value: { type: id } },
});
const context = (page: number) => ({ paginationAction: { type: 'MORE', params: { page } } });

const given: GroupListWidgetData = { items: [entry('june', null)], paginationContext: context(2) };
const data = [entry('rent', 'june')];
const request = {};
const typesOf = ({ cards }: GroupPages) => cards.map(({ value }) => value?.type);

const asked: GroupPagesChange = { type: 'ASKED', request };
/**
 * Without an `answer` this stands for a call that failed, which the hook reports in the same way.
 * `to` is for answers to a request other than the shared one.
 */
const answered = (answer?: object, to = request): GroupPagesChange => ({
  type: 'ANSWERED',
  request: to,
  answer: answer as ActionResponse,
});
const page = { actionSuccess: true, actionResponseContext: { data } };

test.each<[string, GroupPagesChange[], ids: string[], context: object | undefined]>([
  [
    'a page is added to the list, and says how to get the next one',
    [answered({ actionResponseContext: { data, updatedPaginationContext: context(3) } })],
    ['june', 'rent'],
    context(3),
  ],
  [
    'after the last page there is nothing more to ask for',
    [answered(page)],
    ['june', 'rent'],
    undefined,
  ],
  [
    'after an empty last page there is nothing more to ask for',
    [answered({ actionSuccess: true })],
    ['june'],
    undefined,
  ],
  [
    'a page that the server refused can be asked for again',
    [answered({ actionSuccess: false })],
    ['june'],
    context(2),
  ],
  ['a page that never came can be asked for again', [answered()], ['june'], context(2)],
  [
    'a page that was requested twice is added once',
    [{ type: 'ASKED', request: data }, answered(page), answered(page, data)],
    ['june', 'rent'],
    undefined,
  ],
  [
    'a page that was requested before a refresh is ignored',
    [{ type: 'GIVEN', given: { ...given, items: [entry('july', null)] } }, answered(page)],
    ['july'],
    context(2),
  ],
])('%s', (_, changes, ids, next) => {
  // Each case begins with an open request, because `asked` is put before its own changes.
  const pages = [asked, ...changes].reduce(groupPagesReducer, firstPage(given));
  expect(typesOf(pages)).toEqual(ids);
  expect(pages.context).toEqual(next);
  // A request left open would block the hook: it neither retries nor renews while there is one.
  expect(pages.request).toBeUndefined();
});

test('after a refresh, the cards of later pages stay until the server has sent those pages again', () => {
  const next = { data, updatedPaginationContext: context(3) };
  const more = [asked, answered({ actionResponseContext: next }), asked, answered(page)];
  // Two later pages have arrived here, and the second was the last, so the cards are june, rent,
  // rent.
  const long = more.reduce(groupPagesReducer, firstPage(given));
  const follow = (...changes: GroupPagesChange[]) => changes.reduce(groupPagesReducer, long);
  const fresh: GroupPagesChange = {
    type: 'GIVEN',
    given: { ...given, items: [entry('july', null)] },
  };
  expect(typesOf(follow(fresh))).toEqual(['july', 'rent', 'rent']);
  const last = { actionSuccess: true, actionResponseContext: { data: [entry('gas', 'july')] } };
  expect(typesOf(follow(fresh, asked, answered()))).toEqual(['july', 'rent', 'rent']);
  // The new second page is also the last one, so its single card replaces both old `rent` cards.
  expect(typesOf(follow(fresh, asked, answered(last)))).toEqual(['july', 'gas']);
});

test('the head of a group is left out when it comes again, but other cards are not', () => {
  const items = [
    entry('june', null),
    entry('rent', 'june'),
    entry('june', null),
    entry('rent', 'june'),
    entry('june'),
    { id: 'empty' },
  ];
  // The second `june` with a `null` parent is dropped. The last one has no `parentId` at all and
  // stays, as does the repeated `rent`. The entry without a component gives no card.
  expect(typesOf(firstPage({ items }))).toEqual(['june', 'rent', 'rent', 'june']);
});

test('after an answer without cards, the list asks again, with a longer pause each time', () => {
  const none = answered({
    actionResponseContext: { data: [], updatedPaginationContext: context(3) },
  });
  const pauseAfter = (...changes: GroupPagesChange[]) =>
    changes.flatMap((change) => [asked, change]).reduce(groupPagesReducer, firstPage(given)).pause;
  // Two empty answers double the pause from 500 to 1000. Failed calls lead to much longer pauses,
  // and a page with cards leaves none, which stops the hook's timer.
  expect(pauseAfter(none)).toBe(500);
  expect(pauseAfter(none, none)).toBe(1000);
  expect(pauseAfter(none, answered())).toBe(10_000);
  expect(pauseAfter(answered(), answered())).toBe(20_000);
  expect(pauseAfter(answered(), answered(page))).toBeUndefined();
});
