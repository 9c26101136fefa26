import { useSyncExternalStore } from 'react';
import {
  DefaultBottomTabConfig,
  type BottomTabConfig,
} from '@/platform/remoteConfig/defaults/appSettings';
import { upcalls } from '@/platform/upcalls/upcalls';

let currentConfig = DefaultBottomTabConfig;

// History comes before rewards here, unlike in the default configuration.
let initialUrls: ReadonlyMap<string, string> = new Map([
  ['UPI', '/homepage'],
  ['card', '/cards/home'],
  ['FD', '/deposit/home'],
  ['history', '/txn/history_v3'],
  ['rewards', '/kv_rewards/cashback'],
]);

const changed = new Set<() => void>();

export function getBottomTabConfig(): BottomTabConfig {
  return currentConfig;
}

/** The address of each tab's page, by the tab's name. The first tab is the home tab. */
export function getBottomTabInitialUrls(): ReadonlyMap<string, string> {
  return initialUrls;
}

/**
 * Replaces the tab configuration with one from the remote settings. If no tab bar could be drawn
 * from it, this throws an error and the tabs stay as they are.
 */
export function updateBottomTabConfig(config: BottomTabConfig): void {
  const items: unknown = config?.items;
  if (!Array.isArray(items) || !items.every(isTab) || !canBeDrawn(config)) {
    throw new TypeError('The bottom-tab configuration has no usable items');
  }
  currentConfig = config;
  initialUrls = new Map(items.map(({ name, initialUrl }) => [name, initialUrl]));
  changed.forEach((listener) => listener());
}

/** The configuration for views, which are drawn again when it changes. */
export const useBottomTabConfig = (): BottomTabConfig =>
  useSyncExternalStore(follow, getBottomTabConfig);

/**
 * The name of the tab that was shown last. It is read from the state of the tab navigator, whose
 * keys begin with the tab's name.
 */
export function getTabNameFromHistory(state?: {
  history?: readonly unknown[];
}): string | undefined {
  if (!state?.history) {
    return '';
  }
  const last = state.history.at(-1) as { key?: string } | undefined;
  return last?.key?.split('-')[0];
}

function follow(listener: () => void): () => void {
  changed.add(listener);
  return () => changed.delete(listener);
}

/** A tab without a name or an address would show an error, or nothing. */
function isTab(item: unknown): item is { name: string; initialUrl: string } {
  const { name, initialUrl, params } = (item ?? {}) as Record<string, unknown>;
  // The parameters may name another address.
  const { url } = { url: initialUrl, ...(params as object | undefined) };
  return [name, initialUrl, url].every((text) => typeof text === 'string' && text !== '');
}

/**
 * The tab navigator throws when two tabs have one name, or when the tab that it starts with is
 * missing. Mocked users don't see every tab.
 */
function canBeDrawn({ initialRouteName, items }: BottomTabConfig): boolean {
  const seenByAll = items.filter((item) => !item.performMockAndPlatformCheck);
  return (
    new Set(items.map(({ name }) => name)).size === items.length &&
    seenByAll.some(({ name }) => name === (initialRouteName ?? name))
  );
}

upcalls.register('updateBottomTabConfig', updateBottomTabConfig);
