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
  /** Too many wrong app PINs: no entry for a day. */
  BlockMPIN: 'blockMPIN',
} as const;

/** Values of the key-value store that expire. */
export const TimedAsyncStore = {
  async setItem(key: string, data: unknown, expirationTime: number): Promise<void> {
    const item: TimedAsyncStoreItem = { key, data, expirationTime, createdAt: now() };
    await keyValueStore.set(key, JSON.stringify(item));
  },

  /** The item while it lives; an expired one is deleted. */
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

/** The server names some of the keys: a value of another kind under one of them is left alone. */
function parseItem<Data>(text: string): TimedAsyncStoreItem<Data> | undefined {
  try {
    const item = JSON.parse(text) as TimedAsyncStoreItem<Data> | null;
    return typeof item?.createdAt === 'number' ? item : undefined;
  } catch (error) {
    console.error('Error in processing Timed Store item: ', error);
    return undefined;
  }
}
