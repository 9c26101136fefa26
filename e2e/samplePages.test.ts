/*
 * Checks the sample pages of the backend by asking its API directly, without opening the app. One
 * test collects the links of the start page and asks for each target. The other compares a page
 * that a rule has altered with the same page unaltered.
 */
import type { APIRequestContext } from '@playwright/test';
import type { Action } from '../src/network/wire/action.ts';
import type { ResponseEnvelope } from '../src/network/wire/answer.ts';
import type { PageResponse } from '../src/network/wire/page.ts';
import { expect, test } from './fixtures.ts';

async function fetchPage(request: APIRequestContext, pageUri: string): Promise<PageResponse> {
  const response = await request.post('/api/qzt/1/page/fetch', { data: { pageUri } });
  return ((await response.json()) as Required<ResponseEnvelope<PageResponse>>).RESPONSE;
}

/** The addresses of the pages that a page links to, without their queries. */
function pagesFrom(page: unknown): string[] {
  const paths = new Set<string>();
  // The text that this makes is thrown away: stringify serves to visit each nested value. The
  // function has to return the value, or the visit wouldn't go deeper.
  JSON.stringify(page, (_, value: Partial<Action> | null) => {
    if (value?.type === 'NAVIGATION' && value.url?.startsWith('/')) {
      // "/demo/one?x=1" becomes "/demo/one", and the set drops repeated paths.
      paths.add(value.url.split('?')[0] ?? '');
    }
    return value;
  });
  return [...paths];
}

test('every page that the start page links to exists', async ({ request, control }) => {
  // This page would answer too late for the test.
  await control.addRule({ page: '/demo/slow', status: 200 });
  const paths = pagesFrom(await fetchPage(request, '/dev/start'));
  // If no links were found, nothing could be missing and the test would pass without checking
  // anything.
  expect(paths.length).toBeGreaterThan(20);
  const answers = paths.map(async (pageUri) => {
    const response = await request.post('/api/qzt/1/page/fetch', { data: { pageUri } });
    return [pageUri, response.status()];
  });
  const missing = (await Promise.all(answers)).filter(([, status]) => status === 404);
  expect(missing).toEqual([]);
});

test('a rule can change the lifetimes of a page and the version of its widgets', async ({
  request,
  control,
}) => {
  // The rule is used up by the first of the two fetches below, which run one after the other, so
  // the second one gets the plain page.
  await control.addRule({ page: '/demo/one', pageData: { pageTTL: 0 }, dataId: 'next', times: 1 });
  const [altered, plain] = [
    await fetchPage(request, '/demo/one'),
    await fetchPage(request, '/demo/one'),
  ];
  expect(altered.pageData).toEqual({ ...plain.pageData, pageTTL: 0 });
  expect(altered.slots?.map(({ dataId }) => dataId)).toEqual(plain.slots?.map(() => 'next'));
});
