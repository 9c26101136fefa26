import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
import { limitWait } from '@/platform/async';
import { whenInState, whenRestored } from '@/platform/storeRef';

/** In milliseconds. Who still can't know by then goes on without. */
const LONGEST_WAIT = 1000;

let reading: Promise<void> | undefined;
let isRead = false;

/**
 * Chooses whom to suggest once the payees of earlier runs have been read back, with the settings that
 * say how many of them count: in the background of a start, and at once from then on. The returned
 * function calls it off.
 */
export function oncePayeesAreKnown(choose: () => void): () => void {
  if (isRead) {
    choose();
    return () => undefined;
  }
  let isWanted = true;
  reading ??= readBack();
  void reading.then(() => isWanted && choose());
  return () => {
    isWanted = false;
  };
}

async function readBack(): Promise<void> {
  await Promise.allSettled([
    limitWait(whenRestored('RecentPayees'), LONGEST_WAIT),
    limitWait(whenInState(hasSettings), LONGEST_WAIT),
  ]);
  isRead = true;
}

const hasSettings = ({ RemoteConfig }: { RemoteConfig: { configStore: object } }) =>
  Object.keys(RemoteConfig.configStore).length > 0 || undefined;

const events = {
  home: EVENT_TYPE.IS_CLIENT_POWERED_HOMEPAGE_SUGGESTED_CONTACTS,
  contacts: EVENT_TYPE.IS_CLIENT_POWERED_SEND_MONEY_SUGGESTED_CONTACTS,
};

/** Whether the user's own payees are suggested, or so many cards of the server's. */
export function reportSuggestions(place: keyof typeof events, cardsOfServer?: number): void {
  const isOfServer = cardsOfServer !== undefined;
  const params = {
    is_client_powered: !isOfServer,
    ...(isOfServer && { num_contacts_to_backfill: cardsOfServer }),
  };
  EventManager.triggerGenericClientEvent(
    { eventType: CLIENT_EVENT_TYPE.OPE_EVENTS, eventName: events[place], params },
    ['ALL'],
  );
}
