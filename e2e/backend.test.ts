/*
 * Talks to the backend over HTTP without a browser, to fix what the app may rely on: statuses,
 * tokens, repeated requests, encryption, NPCI headers, polling and access from other origins. Most
 * tests send page fetches or actions through two small helpers, and sign in first where an access
 * token is needed. The control fixture changes the backend's behaviour, and shows what it has
 * received or who is signed in.
 */
import type { APIRequestContext } from '@playwright/test';
import { spawnSync } from 'node:child_process';
import { constants, createCipheriv, publicEncrypt, randomBytes } from 'node:crypto';
import { openSymmetric, sealSymmetric } from '../backend/encryption/symmetricForm.ts';
import { sampleStatusCall } from '../backend/pages/dev/waiting.ts';
import type { ActionEncryption } from '../src/network/wire/action.ts';
import type { PollingStatusResponse, StatusApi } from '../src/network/wire/polling.ts';
import { HYBRID_VECTOR } from '../src/platform/settings/hybridVector.ts';
import { expect, test } from './fixtures.ts';

const asha = '9000000001';

/**
 * A refusal such as 401 comes back as an ordinary response and doesn't throw, so callers can check
 * the status themselves.
 */
function fetchPage(request: APIRequestContext, pageUri: string, headers = {}) {
  return request.post('/api/qzt/1/page/fetch', { data: { pageUri }, headers });
}

/**
 * An object is sent as JSON and a string as it stands, so encrypted text can go through the same
 * helper.
 */
function act(request: APIRequestContext, data: unknown, headers = {}) {
  return request.post('/api/qzt/1/action/view', { data, headers });
}

/**
 * The status isn't checked. The promise rejects if the connection breaks or the body isn't JSON,
 * which the test of repeated requests relies on.
 */
async function signIn(request: APIRequestContext, headers = {}) {
  const login = { actionRequestContext: { type: 'KVLOGIN__LOGIN', mobileNumber: asha } };
  const response = await act(request, login, headers);
  const { SESSION } = (await response.json()) as {
    SESSION: { at: string; rt: string; accountId: string };
  };
  return SESSION;
}

/** The key with which one of the page's actions wants to be encrypted. */
function encryptionIn(page: unknown): ActionEncryption {
  let found: ActionEncryption = {};
  // JSON.stringify serves to walk through the whole page, and its text is thrown away. The
  // replacer sees each property at any depth and must return the value, or the walk would not go
  // deeper. With several matches the last one wins, and with none the result is an empty object.
  JSON.stringify(page, (name, value: unknown) => {
    found = name === 'encryption' ? (value as ActionEncryption) : found;
    return value;
  });
  return found;
}

test('a page that needs a login is refused to anybody who is not signed in', async ({
  request,
}) => {
  // Without a login, a page that exists answers 401 and an unknown one 404, so the two cases can
  // be told apart.
  expect((await fetchPage(request, '/homepage')).status()).toBe(401);
  expect((await fetchPage(request, '/nowhere')).status()).toBe(404);

  const { at } = await signIn(request);
  const home = await fetchPage(request, '/homepage', { at, 'x-request-id': 'home-1' });
  expect(home.headers()).toMatchObject({ 'x-request-id': 'home-1' });
  expect(await home.json()).toMatchObject({
    'REQUEST-ID': 'home-1',
    SESSION: { isLoggedIn: true, firstName: 'Asha' },
    RESPONSE: { slots: expect.arrayContaining([expect.objectContaining({ slotType: 'WIDGET' })]) },
  });
});

test('a refresh token gets a new access token once the old one is outdated', async ({
  request,
  control,
}) => {
  const { at, rt } = await signIn(request);
  await control.outdateTokens();
  // An outdated access token without a refresh token gets 206, not 401: the session can still be
  // renewed.
  expect((await fetchPage(request, '/homepage', { at })).status()).toBe(206);

  // Requests that refresh at the same moment must get the same token.
  const refreshes = [1, 2].map(async () => {
    // Both requests carry the same old pair and are under way together, so the backend can't give
    // each a token of its own.
    const refreshed = await fetchPage(request, '/homepage', { at, rt });
    expect(refreshed.headers()['x-k-action']).toBe('ACK');
    return ((await refreshed.json()) as { SESSION: { at: string } }).SESSION.at;
  });
  const [first = '', second] = await Promise.all(refreshes);
  expect(second).toBe(first);
  expect((await fetchPage(request, '/homepage', { at: first })).status()).toBe(200);
  // An outdated access token with an unknown refresh token can't be renewed, so this is 401 and
  // not 206.
  expect((await fetchPage(request, '/homepage', { at, rt: 'unknown' })).status()).toBe(401);
});

for (const [event, rule] of [
  ['is lost', { drop: true }],
  ['reports a failure', { statusAfter: 500 }],
] as const) {
  test(`a repeated request takes effect once, even if its first answer ${event}`, async ({
    request,
    control,
  }) => {
    // The rule is used up by the first login, so the repeats below get through. In both cases the
    // login has already taken effect when its answer is spoilt.
    await control.addRule({ action: ['OTHER', 'KVLOGIN__LOGIN'], times: 1, ...rule });
    const headers = { 'x-request-id': 'login-1' };
    // The caller sees a failure, yet the next line finds the user signed in. That is why a repeat
    // must not sign in again.
    await expect(signIn(request, headers)).rejects.toThrow();
    expect(await control.signedIn()).toEqual([asha]);

    // The awaits in the list run one after the other. All three requests so far share one id, so
    // the repeats get the stored session, while the login without that id gets a new token.
    const [first, second] = [await signIn(request, headers), await signIn(request, headers)];
    expect(second).toEqual(first);
    expect((await signIn(request)).at).not.toBe(first.at);
  });
}

test('a rule can refuse, delay or replace the next answers', async ({ request, control }) => {
  // Rules for the same page are used in order: the first answer is refused, the second delayed. A
  // rule for /login also matches an address with a query after it.
  await control.addRule({ page: '/login', times: 1, status: 433 });
  await control.addRule({ page: '/login', times: 1, delay: 300, headers: { arpc: 'a' } });
  await control.addRule({ page: '/new', envelope: { RESPONSE: { slots: [] } } });

  expect((await fetchPage(request, '/login?ret=%2Fhomepage')).status()).toBe(433);
  const start = Date.now();
  const slow = await fetchPage(request, '/login');
  // The limit is one millisecond below the delay, because timers and the clock are rounded.
  expect(Date.now() - start).toBeGreaterThanOrEqual(299);
  expect(slow.headers()).toMatchObject({ arpc: 'a' });
  const told = await fetchPage(request, '/new');
  expect(await told.json()).toMatchObject({ RESPONSE: { slots: [] } });

  // Refused requests are recorded too, in the order of their arrival and with the query of the
  // address.
  const requests = await control.requests();
  expect(requests.map(({ body }) => body)).toEqual([
    { pageUri: '/login?ret=%2Fhomepage' },
    { pageUri: '/login' },
    { pageUri: '/new' },
  ]);
});

test('encrypted calls are understood, and answered with the encryption that they use', async ({
  request,
}) => {
  const { at, accountId } = await signIn(request);
  const page = await fetchPage(request, '/dev/answers');
  // The public key and its id come from a page, as the app would get them, and aren't fixed in the
  // test.
  const { publicKey = '', keyId = '' } = encryptionIn(await page.json());
  const sample = { type: 'DEV__SAMPLE_ANSWER', sample: 'Show a message' };
  const call = JSON.stringify({ actionRequestContext: sample });
  const answer = { RESPONSE: { actionResponseContext: { type: 'TOAST_MESSAGE' } } };

  // Sixteen random bytes are the AES-128 key for this one call. The body is encrypted with it, and
  // the key itself travels in a header, encrypted with the RSA public key.
  const password = randomBytes(16);
  const cipher = createCipheriv('aes-128-cbc', password, Buffer.from(HYBRID_VECTOR, 'hex'));
  const key = { key: publicKey, padding: constants.RSA_PKCS1_PADDING };
  const marks = {
    'x-request-encrypted': 'true',
    'x-encrypted-password': publicEncrypt(key, password).toString('base64'),
    'x-encryption-key-id': keyId,
  };
  // Both parts must use the same output encoding: the cipher holds back bytes that don't fill a
  // base64 group and adds them to the final part, so the joined text is valid.
  const body = cipher.update(call, 'utf8', 'base64') + cipher.final('base64');
  expect(await (await act(request, body, marks)).json()).toMatchObject(answer);
  // The headers promise an encrypted body but plain JSON follows, which must be refused and not
  // read as it is.
  expect((await act(request, { actionRequestContext: sample }, marks)).status()).toBe(400);

  // Both sides must use the same account and offset. The offset goes along in a header, while the
  // account isn't named there, so the access token has to tell whose it is.
  const symmetricKey = { accountId, offset: 5 };
  const symmetric = await act(request, sealSymmetric(call, symmetricKey), {
    at,
    'content-type': 'text/plain;charset=utf-8',
    'x-decx-type': 'SYM_DECXTKE',
    'x-decx-offset': '5',
  });
  // The answer repeats the offset of the request, so the same key opens it.
  expect(symmetric.headers()).toMatchObject({
    'content-type': 'text/plain;charset=utf-8',
    'x-decx-type': 'SYM_DECXTKE',
    'x-decx-offset': '5',
  });
  const text = openSymmetric(await symmetric.text(), symmetricKey);
  expect(JSON.parse(text)).toMatchObject(answer);
});

test('a signed-in phone gets NPCI secrets with any answer, if it asks for them', async ({
  request,
  control,
}) => {
  const { at } = await signIn(request);
  const asks = { 'x-npci-token-challenge': 'c1', 'x-npci-generate-key': 'true' };
  // The login page is fetched because it answers without a session, so the access token alone
  // makes the difference.
  const ask = async (headers = {}) =>
    (await fetchPage(request, '/login', { ...asks, ...headers })).headers();

  expect(await ask()).not.toHaveProperty('x-npci-token');
  const given = await ask({ at });
  expect(given).toMatchObject({ 'x-npci-token': 'token-c1', 'x-npci-mobile-number': asha });
  // The expiry is a time in milliseconds since 1970, here more than a minute ahead.
  expect(Number(given['x-npci-key-expiry'])).toBeGreaterThan(Date.now() + 60_000);

  // The token and the key are independent: the token is replaced by an error, while the key still
  // comes with an expiry. A lifetime of 0 makes that expiry the moment of the answer, which has
  // passed by the time it is checked.
  await control.setNpci({ tokenError: 'INVALID_TOKEN_CHALLENGE', lifetime: 0 });
  const refused = await ask({ at });
  expect(refused).toMatchObject({
    'x-npci-token-generation-errored': 'INVALID_TOKEN_CHALLENGE',
  });
  expect(refused).not.toHaveProperty('x-npci-token');
  expect(Number(refused['x-npci-key-expiry'])).toBeLessThanOrEqual(Date.now());
});

test('a status changes after several questions, and a download brings a PDF', async ({
  request,
}) => {
  let next: StatusApi | undefined = sampleStatusCall(0, 'A page');
  const seen: unknown[] = [];
  // The loop ends when an answer brings no further call, or a call without an address.
  while (next?.url) {
    const answer = await request.post(next.url, { data: next.postRequestBody });
    const { RESPONSE } = (await answer.json()) as { RESPONSE: PollingStatusResponse };
    seen.push(RESPONSE.hasStateChanged);
    const context = RESPONSE.actionResponseContext;
    // Each answer carries the next question, so the progress is kept in the call and not in this
    // loop. Three answers bring a new call, and the fourth reports the change and ends the chain.
    next =
      context?.type === 'UPDATE_POLLING_CONTEXT_RESPONSE'
        ? context.updatedPollingContext?.statusApi
        : undefined;
  }
  expect(seen).toEqual([false, false, false, true]);

  const statement = await request.get('/api/qzt/1/dev/statement');
  // The type of the content is the general one for bytes, so the start of the content has to show
  // that it is a PDF.
  expect(statement.headers()['content-type']).toBe('application/octet-stream');
  expect((await statement.text()).startsWith('%PDF')).toBe(true);
});

test('an app from another origin may call the backend and read the headers that it needs', async ({
  request,
}) => {
  const origin = { origin: 'http://localhost:1' };
  const preflight = await request.fetch('/api/qzt/1/page/fetch', {
    method: 'OPTIONS',
    headers: {
      ...origin,
      'access-control-request-method': 'POST',
      'access-control-request-headers': 'at,x-sims-info,cache-control',
    },
  });
  // The allowed headers repeat the list that the browser asked for, in the same order.
  expect(preflight.headers()).toMatchObject({
    'access-control-allow-origin': '*',
    'access-control-allow-headers': 'at,x-sims-info,cache-control',
  });

  // A refusal needs these headers as well. Without them, a browser would hide the status and
  // X-K-Action from an app on another origin.
  const refused = await fetchPage(request, '/homepage', origin);
  expect(refused.headers()['access-control-allow-origin']).toBe('*');
  expect(refused.headers()['access-control-expose-headers']).toContain('X-K-Action');
});

test('the start script stops with a message before it builds if its ports are taken', ({
  backend,
}) => {
  // The backend of this test then holds the port right after PORT: if it runs on 5001, PORT is
  // 5000.
  const PORT = String(Number(new URL(backend.origin).port) - 1);
  const check = spawnSync(process.execPath, ['tools/checkPorts.ts'], {
    env: { ...process.env, PORT },
    encoding: 'utf8',
  });
  expect(check.status).toBe(1);
  // The pattern covers the whole error output and its dot doesn't match a line break, so a stack
  // trace would fail the test.
  expect(check.stderr).toMatch(/^Port \d+ is taken: .*PORT=\d+\.\n$/);
});
