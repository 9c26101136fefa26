import type { FrameLocator, Page, Request, Response } from '@playwright/test';
import type { BackendControl } from '../backend/control/createControl.ts';
import type { Phone } from '../src/native/simulated/phone.ts';
import type { PageFetchRequest } from '../src/network/wire/page.ts';
import { expect } from './fixtures.ts';

declare global {
  interface Window {
    /** The simulated phone of the app that is open. */
    phone: Phone;
  }
}

/** Has bank accounts, cards, bills and a long history. */
export const ASHA = '9000000001';
/** Has no bank account, and a phone that is still to be bound to a SIM card. */
export const KABIR = '9000000002';

/** Opens the app at its login page, and signs in as one of the two sample users. */
export async function signIn(page: Page, mobileNumber: string): Promise<void> {
  await page.goto('/app/');
  await tap(page, `Continue as ${mobileNumber}`);
}

// A covered page stays in the document, before the page that covers it. Therefore the helpers below
// take the last element that fits.

/** Taps a text of the app, or of a web page that is shown in a frame. */
export const tap = (page: Page | FrameLocator, text: string) =>
  page.getByText(text, { exact: true }).last().click();

/** Presses a button, which screen readers may call something else than its text. */
export const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).last().click();

/** Waits until a text is on the screen, in the part that is scrolled into view. */
export const sees = (page: Page, text: string | RegExp) =>
  expect(page.getByText(text, { exact: true }).last()).toBeInViewport();

/** Opens the user's profile from home. */
export const openProfile = (page: Page) => press(page, 'Profile');

/** Presses the back key of the phone. */
export const pressBack = (page: Page) => page.evaluate(() => window.phone.pressBack());

/** Another app opens a link while this one is running. */
export const openLink = (page: Page, url: string) =>
  page.evaluate((link) => window.phone.raise('AppLinks', 'url', { url: link }), url);

export const setNetwork = (page: Page, network: 'offline' | 'wifi') =>
  page.evaluate((value) => window.phone.modules.Connectivity.change({ network: value }), network);

/** The user leaves the app for another one, or comes back to it. */
export const moveTo = (page: Page, place: 'background' | 'active') =>
  page.evaluate((value) => window.phone.modules.AppStateMonitor.change({ place: value }), place);

/**
 * The calls of an action that the backend has received since the last `control.clearRequests()`.
 */
export async function callsOf(control: BackendControl, type: string): Promise<ActionCall[]> {
  const calls = (await control.requests()).map(({ body, headers }): ActionCall => ({
    id: headers['x-request-id'],
    ...(body as { actionRequestContext?: ActionCall } | undefined)?.actionRequestContext,
  }));
  return calls.filter((call) => call.type === type);
}

interface ActionCall {
  /** The id of the request, which its repetitions share. */
  id?: string;
  type?: string;
  [parameter: string]: unknown;
}

/** How often the app has asked for a page since the last `control.clearRequests()`. */
export async function fetchesOf(control: BackendControl, pageUri: string): Promise<number> {
  const bodies = (await control.requests()).map(({ body }) => body as PageFetchRequest | undefined);
  return bodies.filter((body) => body?.pageUri === pageUri).length;
}

/** Waits for the next request whose body contains the text. */
export const requestWith = (page: Page, text: string): Promise<Request> =>
  page.waitForRequest((request) => request.postData()?.includes(text) === true);

/** Waits for the next answer to a request whose body contains the text. */
export const answerTo = (page: Page, text: string): Promise<Response> =>
  page.waitForResponse((response) => response.request().postData()?.includes(text) === true);

const toBackend = ({ pathname }: URL) => /^\/(api|dev)\//.test(pathname);

/**
 * Delays the backend's answers to all requests whose address or body contains the text. The
 * returned function delivers these answers, and waits until the app has drawn the changes.
 */
export async function holdAnswers(page: Page, text: string): Promise<() => Promise<void>> {
  const { promise: isReleased, resolve: release } = Promise.withResolvers<void>();
  const held: Promise<void>[] = [];
  await page.route(toBackend, (route) => {
    const request = route.request();
    if (!`${request.url()} ${request.postData()}`.includes(text)) {
      return route.fallback();
    }
    const answer = route
      .fetch()
      .then((response) => isReleased.then(() => route.fulfill({ response })));
    held.push(answer);
    return answer;
  });
  return async () => {
    // Without a delayed answer, the test would prove nothing.
    await expect.poll(() => held.length).toBeGreaterThan(0);
    release();
    await Promise.all(held);
    await untilDrawn(page);
  };
}

/**
 * Waits until the app has drawn every answer that has reached the browser. This is for checks that
 * an answer changes nothing: such a check would pass before the app has read the answer.
 */
export const untilDrawn = (page: Page) =>
  page.evaluate(async () => {
    // The first moment without work may come between the answer and the drawing that it causes.
    for (let times = 0; times < 3; times += 1) {
      await new Promise((resolve) => requestAnimationFrame(resolve));
      await new Promise((resolve) => requestIdleCallback(resolve));
    }
  });

/** Reads the picture that is offered in the phone's share sheet, and closes the sheet. */
export async function takeSharedPicture(page: Page): Promise<Buffer> {
  const sheet = page.getByRole('dialog', { name: 'Share sheet' });
  const address = (await sheet.getByAltText('Picture').getAttribute('src')) ?? '';
  expect(address).toMatch(/^data:image/);
  await sheet.getByRole('button', { name: 'Close' }).click();
  return Buffer.from(address.split(',')[1] ?? '', 'base64');
}
