import { reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { currentState, isRestored, whenInState, whenRestored } from '@/platform/storeRef';

/** Milliseconds after which the suggestions are chosen even if the payees aren't known yet. */
const LONGEST_WAIT = 1000;

let hasWaited = false;

/**
 * Whether the payees of earlier runs have been read from storage, and the settings that say how
 * many of them to suggest. Both are read in the background when the app starts.
 */
export function arePayeesKnown(): boolean {
  const state = currentState();
  return hasWaited || (isRestored('RecentPayees') && state !== undefined && hasSettings(state));
}

/** Calls `choose` as soon as the payees are known. The returned function cancels this. */
export function oncePayeesAreKnown(choose: () => void): () => void {
  if (arePayeesKnown()) {
    choose();
    return () => undefined;
  }
  let isWanted = true;
  void waitForPayees().then(() => isWanted && choose());
  return () => {
    isWanted = false;
  };
}

async function waitForPayees(): Promise<void> {
  await Promise.allSettled([
    limitWait(whenRestored('RecentPayees'), LONGEST_WAIT),
    limitWait(
      whenInState((state) => hasSettings(state) || undefined),
      LONGEST_WAIT,
    ),
  ]);
  hasWaited = true;
}

const hasSettings = ({ RemoteConfig }: { RemoteConfig: { configStore: object } }) =>
  Object.keys(RemoteConfig.configStore).length > 0;

const events = {
  home: EVENT_TYPE.IS_CLIENT_POWERED_HOMEPAGE_SUGGESTED_CONTACTS,
  contacts: EVENT_TYPE.IS_CLIENT_POWERED_SEND_MONEY_SUGGESTED_CONTACTS,
};

/** Reports whether the user's own payees are suggested, or how many cards of the server. */
export function reportSuggestions(place: keyof typeof events, cardsOfServer?: number): void {
  const isOfServer = cardsOfServer !== undefined;
  const params = {
    is_client_powered: !isOfServer,
    ...(isOfServer && { num_contacts_to_backfill: cardsOfServer }),
  };
  reportEvent('OPE_EVENTS', events[place], ['ALL'], params);
}
