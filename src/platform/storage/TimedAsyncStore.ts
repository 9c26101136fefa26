import { now } from '@/platform/chance';
import { keyValueStore } from './keyValueStore';

export interface TimedAsyncStoreItem<Data = unknown> {
  key: string;
  data: Data;
  /** Lifetime in milliseconds. */
  expirationTime: number;
  /** Epoch milliseconds. */
  createdAt: number;
}

export const TimedStoreKeys = {
  /** Set for a day after too many wrong app PINs. The user can't enter the PIN during that time. */
  BlockMPIN: 'blockMPIN',
} as const;

/** Stores values that expire in the key-value store. */
export const TimedAsyncStore = {
  async setItem(key: string, data: unknown, expirationTime: number): Promise<void> {
    const item: TimedAsyncStoreItem = { key, data, expirationTime, createdAt: now() };
    await keyValueStore.set(key, JSON.stringify(item));
  },

  /** Returns the item unless it has expired. An expired item is deleted. */
  async getItem<Data = unknown>(key: string): Promise<TimedAsyncStoreItem<Data> | undefined> {
    const text = await keyValueStore.get(key);
    const item = text ? parseItem<Data>(text) : undefined;
    if (!item) {
      return undefined;
    }
    if (now() - item.createdAt < item.expirationTime) {
      return item;
    }
    await keyValueStore.remove(key);
    return undefined;
  },
};

/**
 * The server chooses some of the keys. If one of them holds another kind of value, it is ignored.
 */
function parseItem<Data>(text: string): TimedAsyncStoreItem<Data> | undefined {
  try {
    const item = JSON.parse(text) as TimedAsyncStoreItem<Data> | null;
    return typeof item?.createdAt === 'number' ? item : undefined;
  } catch (error) {
    console.error('Error in processing Timed Store item: ', error);
    return undefined;
  }
}
