import { parseOr } from '@/platform/json';

/** The library's on-device wallet. */
export interface Wallet {
  /** Rupees. */
  balance: string;
  /** Of the last server update that was applied. */
  sequence: number;
  /** The next payment from the wallet is refused with this, until the server has helped. */
  needs: 'SYNC_REQUIRED' | 'LITE_KEYS_ROTATION_NEEDED' | null;
}

export type Wallets = Partial<Record<string, Wallet>>;

/** What the server sends, as JSON text, to bring a wallet up to date. */
export interface WalletUpdate {
  accountRef: string;
  /** One more than the last. */
  sequence: number;
  balance: string;
}

/**
 * All wallets are of this one phone. Whoever asks has to name it, but the development backend doesn't
 * know its real name.
 */
export const walletKey = (mobileNumber = '', deviceId = '', accountRef = '') =>
  [mobileNumber, deviceId && 'this phone', accountRef].join(' ');

/** Makes a wallet, or gives a held one new keys; nothing for a payload that is no XML. */
export function register(held: Wallet | undefined, xmlPayload: string): Wallet | undefined {
  return isXml(xmlPayload) ? { balance: '0', sequence: 0, ...held, needs: null } : undefined;
}

/** The wallet after the update; nothing for one that is another wallet's or was applied before. */
export function update(held: Wallet, accountRef: string, payload: string): Wallet | undefined {
  // A new wallet is handed its registration once more.
  if (isXml(payload)) {
    return held;
  }
  const told = parseOr<Partial<WalletUpdate>>(payload, {});
  const { sequence = 0, balance = held.balance } = told;
  return told.accountRef === accountRef && sequence > held.sequence
    ? { balance, sequence, needs: held.needs === 'SYNC_REQUIRED' ? null : held.needs }
    : undefined;
}

const isXml = (payload: string) => payload.startsWith('<');
