import type { APIRequestContext } from '@playwright/test';

import { expect, test } from './fixtures.ts';

const asha = '9000000001';

function fetchPage(request: APIRequestContext, pageUri: string, headers = {}) {
  return request.post('/api/qzt/1/page/fetch', { data: { pageUri }, headers });
}

async function signIn(request: APIRequestContext, headers = {}) {
  const response = await request.post('/api/qzt/1/action/view', {
    data: { actionRequestContext: { type: 'KVLOGIN__LOGIN', mobileNumber: asha } },
    headers,
  });
  const { SESSION } = (await response.json()) as { SESSION: { at: string; rt: string } };
  return SESSION;
}

test('a page that needs a login answers to a signed-in user alone', async ({ request }) => {
  expect((await fetchPage(request, '/homepage')).status()).toBe(401);
  expect((await fetchPage(request, '/nowhere')).status()).toBe(404);

  const { at } = await signIn(request);
  const home = await fetchPage(request, '/homepage', { at, 'x-request-id': 'home-1' });
  expect(home.headers()).toMatchObject({ 'x-request-id': 'home-1' });
  expect(await home.json()).toMatchObject({
    'REQUEST-ID': 'home-1',
    SESSION: { isLoggedIn: true, firstName: 'Asha' },
    RESPONSE: { slots: [{ slotType: 'WIDGET' }, {}, {}] },
  });
});

test('an outdated access token is replaced against the refresh token', async ({ request }) => {
  const { at, rt } = await signIn(request);
  const refreshed = await fetchPage(request, '/homepage', { at, rt });
  expect(refreshed.headers()['x-k-action']).toBe('ACK');
  const { SESSION: fresh } = (await refreshed.json()) as { SESSION: { at: string } };

  expect((await fetchPage(request, '/homepage', { at })).status()).toBe(206);
  expect((await fetchPage(request, '/homepage', { at: fresh.at })).status()).toBe(200);
  expect((await fetchPage(request, '/homepage', { at, rt: 'unknown' })).status()).toBe(401);
});

test('a repeated request takes effect once, even when its answer was lost', async ({
  request,
  control,
}) => {
  await control.addRule({ action: 'KVLOGIN__LOGIN', times: 1, drop: true });
  const headers = { 'x-request-id': 'login-1' };
  await expect(signIn(request, headers)).rejects.toThrow();

  const [first, second] = [await signIn(request, headers), await signIn(request, headers)];
  expect(second).toEqual(first);
  expect((await signIn(request)).at).not.toBe(first.at);
});

test('rules change the coming answers', async ({ request, control }) => {
  await control.addRule({ page: '/login', times: 1, status: 433 });
  await control.addRule({ page: '/login', times: 1, delay: 300, headers: { arpc: 'a' } });
  await control.addRule({ page: '/new', envelope: { RESPONSE: { slots: [] } } });

  expect((await fetchPage(request, '/login?ret=%2Fhomepage')).status()).toBe(433);
  const start = Date.now();
  const slow = await fetchPage(request, '/login');
  expect(Date.now() - start).toBeGreaterThanOrEqual(299);
  expect(slow.headers()).toMatchObject({ arpc: 'a' });
  const told = await fetchPage(request, '/new');
  expect(await told.json()).toMatchObject({ RESPONSE: { slots: [] } });

  const requests = await control.requests();
  expect(requests.map(({ body }) => body)).toEqual([
    { pageUri: '/login?ret=%2Fhomepage' },
    { pageUri: '/login' },
    { pageUri: '/new' },
  ]);
});

test('an app from another origin may call and read the headers it needs', async ({ request }) => {
  const origin = { origin: 'http://localhost:1' };
  const preflight = await request.fetch('/api/qzt/1/page/fetch', {
    method: 'OPTIONS',
    headers: {
      ...origin,
      'access-control-request-method': 'POST',
      'access-control-request-headers': 'at,x-sims-info,cache-control',
    },
  });
  expect(preflight.headers()).toMatchObject({
    'access-control-allow-origin': '*',
    'access-control-allow-headers': 'at,x-sims-info,cache-control',
  });

  const refused = await fetchPage(request, '/homepage', origin);
  expect(refused.headers()['access-control-allow-origin']).toBe('*');
  expect(refused.headers()['access-control-expose-headers']).toContain('X-K-Action');
});
