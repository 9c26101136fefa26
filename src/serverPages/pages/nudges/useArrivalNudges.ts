import {
  useIsFocused,
  useNavigation,
  useRoute,
  type NavigationProp,
  type RouteProp,
} from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import type { PageNudges } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { usePageNudge, wasShown } from './usePageNudge';

interface Arrival {
  nudges: PageNudges | undefined;
  /** The page comes from the cache. Its nudges ran when it came from the server. */
  isCached?: boolean;
  pageKey: number;
}

/**
 * Runs the nudges of a page when it comes from the server. In each visit of the page, the same
 * sheet opens only once, its sound plays once, and the user is asked for a review once. The page
 * may be fetched again at any time, and a second sound would say that another payment has arrived.
 */
export function useArrivalNudges({ nudges, isCached = false, pageKey }: Arrival): void {
  const { handlePageNudges } = usePageNudge();
  /** The nudges of this visit, each in a record of its own. */
  const earlier = useRef<PageNudges[]>([]);
  const navigation = useNavigation<NavigationProp<object>>();
  const { key, params } = useRoute<RouteProp<{ page: PageRouteParams }>>();
  const { requestParams, requestContext } = params;

  // A new visit begins when this page or another one is opened on the same screen.
  useEffect(() => {
    earlier.current = [];
  }, [pageKey, requestParams, requestContext]);

  // Switching to another tab also ends the visit. The nudges that still wait run in the next one.
  useEffect(
    () =>
      navigation.addListener('state', ({ data: { state } }) => {
        if (state.type === 'tab' && state.routes[state.index]?.key !== key) {
          earlier.current = earlier.current.filter(isWaiting);
        }
      }),
    [navigation, key],
  );

  const runNudges = useEffectEvent((arrived: PageNudges) => {
    const fresh = withoutRepeated(arrived, earlier.current);
    if (!isCached) {
      handlePageNudges(fresh);
    }
    // The nudges of a copy count as run too: the screen of a payment runs the nudges of the receipt,
    // and then opens its copy.
    earlier.current.push(
      ...onceKinds.filter((kind) => fresh[kind]).map((kind) => ({ [kind]: fresh[kind] })),
    );
  });
  // The answer may come when the user is on another page already. Its sheet would cover that page.
  const isInFront = useIsFocused();
  const lastRun = useRef<PageNudges>(undefined);
  useEffect(() => {
    if (nudges && isInFront && nudges !== lastRun.current) {
      lastRun.current = nudges;
      runNudges(nudges);
    }
  }, [nudges, isInFront]);
}

function withoutRepeated(nudges: PageNudges, earlier: readonly PageNudges[]): PageNudges {
  const shown = new Set(
    earlier.flatMap((past) =>
      onceKinds.filter((kind) => wasShown(past[kind])).map((kind) => contentOf(past, kind)),
    ),
  );
  const repeated = onceKinds.filter((kind) => shown.has(contentOf(nudges, kind)));
  return { ...nudges, ...Object.fromEntries(repeated.map((kind) => [kind, undefined])) };
}

const isWaiting = (nudges: PageNudges) => !onceKinds.some((kind) => wasShown(nudges[kind]));

/** The nudges that run once for each visit. */
const onceKinds = [
  'BOTTOMSHEET',
  'INTENTCLOSE',
  'INTENT_CLOSE_NUDGE',
  'AUDIO',
  'INAPPREVIEW',
] as const;

/**
 * What the user sees or hears of a nudge, as a text. Two sheets are the same if they look the same.
 * Their ids don't count, because each answer of the server has new ones.
 */
function contentOf(nudges: PageNudges, kind: (typeof onceKinds)[number]): string {
  return JSON.stringify([kind, nudges[kind]], (name, value: unknown) =>
    invisibleFields.has(name) ? undefined : value,
  );
}

const invisibleFields: ReadonlySet<string> = new Set([
  'action',
  'closeIntentData',
  'dataId',
  'pageHash',
  'pageMeta',
  'tracking',
  'trackingContext',
  'endTime',
  'timeRemaining',
]);
