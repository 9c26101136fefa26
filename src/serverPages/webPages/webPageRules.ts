import { paramEnums } from '@/network/routing/webPage';
import type { Action } from '@/network/wire/action';
import { isKnownActionType } from '@/network/wire/actionTypes';
import { isRecord, parseOr } from '@/platform/json';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { originOf } from '@/platform/text/links';

/** Whether a web view may load the address. A `javascript:` address would run inside the app. */
export function isWebAddress(address: string): boolean {
  return /^https?:/.test(originOf(address) ?? '');
}

/**
 * Returns the page of the app that a link of the product's own website opens. `undefined` for links
 * that the web view loads itself: those of other websites, and those that are marked to stay in it.
 */
export function requestHandling(address: string): string | undefined {
  if (originOf(address) !== WEB_ORIGIN) {
    return undefined;
  }
  const { pathname, search, hash } = new URL(address);
  // The mark may follow a second "?", if it was added to an address that already had a query.
  const query = new URLSearchParams(search.replaceAll('?', '&'));
  const marks = query.getAll(paramEnums.SKIP_NATIVE_REDIRECT);
  return marks.every((mark) => mark === 'false') ? pathname + search + hash : undefined;
}

/** The key under which a page finds its start data in its local storage. */
export const START_DATA_KEY = 'bridgeData';

/**
 * The start data that a page at the address gets. The product's own website gets all of it. The
 * website that the screen was opened with gets everything but the user's tokens, and other websites
 * get nothing. Without start data, the text "undefined" replaces the data of an earlier screen.
 */
export function startDataFor(
  address: string,
  startUrl: string,
  startData = 'undefined',
): string | undefined {
  const trust = trustLevel(address, startUrl);
  return trust === 'OWN' ? startData : trust && withoutTokens(startData);
}

function withoutTokens(startData: string): string {
  const data = parseOr<unknown>(startData, undefined);
  if (!isRecord(data)) {
    return startData;
  }
  const { at: _at, rt: _rt, ...others } = data;
  return JSON.stringify(others);
}

/**
 * A script that writes the start data into the page that is open when it runs. The script uses
 * strict mode and calls nothing before it has compared the origin. Otherwise a page could read the
 * start data of another page from the script.
 */
export function startDataScript(startUrl: string, startData?: string): string {
  const origins = new Set([WEB_ORIGIN, originOf(startUrl) ?? WEB_ORIGIN]);
  const writes = [...origins].map((origin) => {
    const text = startDataFor(origin, startUrl, startData);
    return `if (location.origin === ${JSON.stringify(origin)}) {
      localStorage.setItem(${JSON.stringify(START_DATA_KEY)}, ${JSON.stringify(text)});
    }`;
  });
  return `(function () { 'use strict'; ${writes.join('\n')} })(); true;`;
}

/** The parts of a web page's message that the app accepts. */
interface PageMessage {
  /** For the caller that has opened the page. */
  params: Record<string, unknown>;
  /** An action to run. Only pages of the product's own website can send one. */
  action?: Action;
}

/** Reads a message that a page at `address` has posted. Unknown websites are ignored. */
export function readMessage(
  message: string,
  address: string,
  startUrl: string,
): PageMessage | undefined {
  const trust = trustLevel(address, startUrl);
  const record = parseOr<unknown>(message, undefined);
  if (!trust || !isRecord(record)) {
    return undefined;
  }
  return {
    params: isRecord(record.params) ? record.params : {},
    action:
      trust === 'OWN' && isKnownActionType(record.type)
        ? (record as Partial<Action> as Action)
        : undefined,
  };
}

function trustLevel(address: string, startUrl: string): 'OWN' | 'START' | undefined {
  const origin = originOf(address);
  if (origin === WEB_ORIGIN) {
    return 'OWN';
  }
  return origin !== undefined && origin === originOf(startUrl) ? 'START' : undefined;
}
