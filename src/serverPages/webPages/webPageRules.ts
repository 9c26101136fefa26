import { paramEnums } from '@/network/routing/webPage';
import type { Action } from '@/network/wire/action';
import { isKnownActionType } from '@/network/wire/actionTypes';
import { isRecord, parseOr } from '@/platform/json';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { originOf } from '@/platform/text/links';

/** Whether a web view may load the address: a script given as one would run as part of the app. */
export function isWebAddress(address: string): boolean {
  return /^https?:/.test(originOf(address) ?? '');
}

/**
 * The page of the app that a link of the product's own website opens, unless the link is marked to
 * stay. The web view loads every address that has none.
 */
export function requestHandling(address: string): string | undefined {
  if (originOf(address) !== WEB_ORIGIN) {
    return undefined;
  }
  const { pathname, search, hash } = new URL(address);
  // The mark is also put behind addresses that have a query already.
  const query = new URLSearchParams(search.replaceAll('?', '&'));
  const marks = query.getAll(paramEnums.SKIP_NATIVE_REDIRECT);
  return marks.every((mark) => mark === 'false') ? pathname + search + hash : undefined;
}

/** The key under which a page finds its start data in its local storage. */
export const START_DATA_KEY = 'bridgeData';

/**
 * The text that a page at the address finds as its start data: all of it on the product's own
 * website, all but the user's tokens on the one that the screen was opened with, nothing elsewhere.
 * Without start data, "undefined" takes the place of what an earlier screen has left.
 */
export function startDataFor(
  address: string,
  startUrl: string,
  startData = 'undefined',
): string | undefined {
  const trust = trustIn(address, startUrl);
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
 * Writes the start data into whichever page it runs in by then. It is strict and calls nothing
 * before it has compared the origin, so that no page can read the data of another out of it.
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

/** What the app takes from a message. */
interface PageMessage {
  /** For the one who opened the page. */
  params: Record<string, unknown>;
  /** Only a page of the product's own website can have one run. */
  action?: Action;
}

/** Reads what a page at the address has posted; nothing counts that an unknown website says. */
export function readMessage(
  message: string,
  address: string,
  startUrl: string,
): PageMessage | undefined {
  const trust = trustIn(address, startUrl);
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

function trustIn(address: string, startUrl: string): 'OWN' | 'START' | undefined {
  const origin = originOf(address);
  if (origin === WEB_ORIGIN) {
    return 'OWN';
  }
  return origin !== undefined && origin === originOf(startUrl) ? 'START' : undefined;
}
