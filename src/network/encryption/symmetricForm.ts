import { cbc } from '@noble/ciphers/aes.js';
import { bytesToUtf8, managedNonce, utf8ToBytes } from '@noble/ciphers/utils.js';
import type { Middleware } from '@reduxjs/toolkit';
import type { Attributes } from '@/native/contracts/outsideServices';
import { nativeModule } from '@/native/nativeModule';
import { X_DECX_OFFSET, X_DECX_TYPE } from '@/network/headers/headerNames';
import { apiResult } from '@/network/middlewares/apiResult';
import { reportEvent } from '@/platform/analytics/EventManager';
import type { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { now, randomBelow, randomBytes } from '@/platform/chance';
import { errorText } from '@/platform/json';
import { currentState } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { base64ToBytes, bytesToBase64, encodeStrBase64 } from '@/platform/text/base64';
import { sameText } from '@/platform/text/sameText';
import { fetchStateORStoreSession } from '@/session/session';

/** Values of the header "x-decx-type". */
export const ENC_TYPE = sameText('SYM_DECXTKE');

interface DexcMeta {
  dexcCompilerBaseParam: string;
  dexcCompilerRandomizer: string;
}

const SHORTEST_ACCOUNT_ID = 35;
const KEY_LENGTH = 32;
const OFFSETS = { least: 3, most: 8 };

/** If the phone takes longer to return the app hash, the action is sent as plain JSON. */
const APP_HASH_TIMEOUT_MS = 1_000;

/** Writes a new initialisation vector in front of each cipher text, and reads it from there. */
const cipher = managedNonce(cbc, (length = cbc.nonceLength) => randomBytes(length));

/**
 * Symmetric encryption of action calls and their answers. The app and the backend both derive the
 * key from the account id and the hash of the app. The key is never sent, stored or reported.
 */
export const DEXCConvertor = {
  async fetchDexcMeta(): Promise<DexcMeta | null> {
    const accountId = (await fetchStateORStoreSession())?.accountId;
    const randomizer =
      currentState()?.Device.dexcRandomizer ||
      (await limitWait(nativeModule('OTPCaptureModule').getAppHash(), APP_HASH_TIMEOUT_MS))[0];
    return accountId && randomizer
      ? { dexcCompilerBaseParam: accountId, dexcCompilerRandomizer: randomizer }
      : null;
  },

  /**
   * Encrypts a text. Returns null if this isn't possible for the user or the phone. The call is
   * then sent as plain JSON.
   */
  async dexcCompiler(text: string): Promise<{ dexcOffset: number; dexcString: string } | null> {
    const start = now();
    try {
      const meta = await prepare('DEXC_COMPILE_INIT');
      if (!meta) {
        return null;
      }
      const dexcOffset = OFFSETS.least + randomBelow(OFFSETS.most - OFFSETS.least + 1);
      const key = base64ToBytes(keyOf(meta, dexcOffset));
      const dexcString = bytesToBase64(cipher(key).encrypt(utf8ToBytes(text)));
      report('DEXC_COMPILE_SUCCESS', { elapsedTime: now() - start, dexcOffset });
      return { dexcOffset, dexcString };
    } catch (error) {
      report('DEXC_COMPILE_FAILURE', { dexcCompileError: errorText(error) });
      return null;
    }
  },

  /**
   * Derives the key: a part of `base` with `randomizer` written over every `offset`-th character.
   */
  dexcCompilerParamGenerator(base: string, randomizer: string, offset: number): string {
    const characters = base.slice(3).split('');
    randomizer.split('').forEach((character, index) => {
      if (index * offset < characters.length) {
        characters[index * offset] = character;
      }
    });
    return encodeStrBase64(characters.slice(0, KEY_LENGTH).join(''));
  },

  /** Decrypts a text. Returns null if that fails. */
  async dexcDecompiler(text: string, offset: number): Promise<unknown> {
    const start = now();
    try {
      const meta = await prepare('DEXC_DECOMPILE_INIT');
      if (!meta) {
        return null;
      }
      const record = DEXCConvertor.dexcDecompilerUtil(text, keyOf(meta, offset));
      report('DEXC_DECOMPILE_SUCCESS', { elapsedTime: now() - start });
      return record;
    } catch (error) {
      report('DEXC_DECOMPILE_FAILURE', { dexcDecompileError: errorText(error), bitOffset: offset });
      return null;
    }
  },

  dexcDecompilerUtil(text: string, key: string): unknown {
    try {
      const bytes = base64ToBytes(text.replace(/[\r\n]/g, ''));
      return JSON.parse(bytesToUtf8(cipher(base64ToBytes(key)).decrypt(bytes)));
    } catch (error) {
      throw new Error(errorText(error), { cause: error });
    }
  },
};

async function prepare(initEvent: EVENT_TYPE): Promise<DexcMeta | null> {
  const meta = await DEXCConvertor.fetchDexcMeta();
  report(initEvent);
  return meta && meta.dexcCompilerBaseParam.length >= SHORTEST_ACCOUNT_ID ? meta : null;
}

function keyOf(meta: DexcMeta, offset: number): string {
  const { dexcCompilerBaseParam, dexcCompilerRandomizer } = meta;
  return DEXCConvertor.dexcCompilerParamGenerator(
    dexcCompilerBaseParam,
    dexcCompilerRandomizer,
    offset,
  );
}

function report(eventName: EVENT_TYPE, params?: Attributes): void {
  reportEvent('DEXC_EVENT', eventName, ['Vurorov', 'Relic'], params);
}

interface EncryptedAnswer {
  text: string;
  offset: number;
}

/**
 * Decrypts answers before the other middlewares read them. An answer that can't be decrypted is
 * passed on unchanged.
 */
export const dexcMiddleware: Middleware = () => (next) => (action) => {
  const answer = encryptedAnswer(action);
  return answer ? decipherAndPassOn(action, answer, next) : next(action);
};

function encryptedAnswer(action: unknown): EncryptedAnswer | undefined {
  const { status, response, payload } = apiResult(action) ?? {};
  if (status !== 'fulfilled' || response?.headers.get(X_DECX_TYPE) !== ENC_TYPE.SYM_DECXTKE) {
    return undefined;
  }
  const offset = response.headers.get(X_DECX_OFFSET);
  // The key contains the hash of the app, which only Android provides.
  return offset && !isIOS && typeof payload === 'string'
    ? { text: payload, offset: Number.parseInt(offset, 10) }
    : undefined;
}

async function decipherAndPassOn(
  action: unknown,
  { text, offset }: EncryptedAnswer,
  passOn: (action: unknown) => unknown,
): Promise<unknown> {
  let record: unknown;
  try {
    record = await DEXCConvertor.dexcDecompiler(text, offset);
  } catch (error) {
    console.error('errorType: ', error);
  }
  return passOn(record ? { ...(action as object), payload: record } : action);
}
