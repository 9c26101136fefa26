import { parseOr } from '@/platform/json';

/** The library's on-device wallet. */
export interface Wallet {
  /** In rupees. */
  balance: string;
  /** The sequence number of the last update that was applied. */
  sequence: number;
  /**
   * The step that the wallet needs before it can pay. Until then, payments are refused with this
   * error.
   */
  needs: 'SYNC_REQUIRED' | 'LITE_KEYS_ROTATION_NEEDED' | null;
}

export type Wallets = Partial<Record<string, Wallet>>;

/** An update from the server, which comes as JSON text. */
export interface WalletUpdate {
  accountRef: string;
  /** The number of the last update plus one. */
  sequence: number;
  balance: string;
}

/**
 * Returns the key of a wallet. Calls must contain a device id, but its value doesn't matter: all
 * wallets are on this phone, and the development backend doesn't know its real id.
 */
export const walletKey = (mobileNumber = '', deviceId = '', accountRef = '') =>
  [mobileNumber, deviceId && 'this phone', accountRef].join(' ');

/**
 * Creates a wallet or renews the keys of an existing one. Returns `undefined` if the payload isn't
 * XML.
 */
export function register(held: Wallet | undefined, xmlPayload: string): Wallet | undefined {
  return isXml(xmlPayload) ? { balance: '0', sequence: 0, ...held, needs: null } : undefined;
}

/**
 * Returns the updated wallet, or `undefined` if the update is for another wallet or was applied
 * before.
 */
export function update(held: Wallet, accountRef: string, payload: string): Wallet | undefined {
  // After its registration, a new wallet gets the same payload again as its first update.
  if (isXml(payload)) {
    return held;
  }
  const parsed = parseOr<Partial<WalletUpdate>>(payload, {});
  const { sequence = 0, balance = held.balance } = parsed;
  return parsed.accountRef === accountRef && sequence > held.sequence
    ? { balance, sequence, needs: held.needs === 'SYNC_REQUIRED' ? null : held.needs }
    : undefined;
}

const isXml = (payload: string) => payload.startsWith('<');
