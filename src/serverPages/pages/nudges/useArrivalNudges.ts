import {
  useNavigation,
  useRoute,
  type NavigationProp,
  type RouteProp,
} from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import type { PageNudges, PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { usePageNudge } from './usePageNudge';

interface Arrival {
  nudges: PageNudges | undefined;
  /** The page comes from the cache. Its nudges ran when it came from the server. */
  isCached?: boolean;
  pageKey: number;
}

/**
 * Runs the nudges of a page when it comes from the server. Each sheet opens only once for each
 * visit of the page. When the user closes the sheet, the page may be fetched again, and would
 * otherwise open the same sheet again.
 */
export function useArrivalNudges({ nudges, isCached = false, pageKey }: Arrival): void {
  const { handlePageNudges } = usePageNudge();
  const shownSheets = useRef(new Set<string>());
  const navigation = useNavigation<NavigationProp<object>>();
  const { key, params } = useRoute<RouteProp<{ page: PageRouteParams }>>();
  const { requestParams, requestContext, refreshPage } = params;

  // A new visit begins when this page or another one is opened on the same screen.
  useEffect(() => {
    shownSheets.current.clear();
  }, [pageKey, requestParams, requestContext, refreshPage]);

  // Switching to another tab also ends the visit.
  useEffect(
    () =>
      navigation.addListener('state', ({ data: { state } }) => {
        if (state.type === 'tab' && state.routes[state.index]?.key !== key) {
          shownSheets.current.clear();
        }
      }),
    [navigation, key],
  );

  const runNudges = useEffectEvent(() => {
    const sheets = shownSheets.current;
    const fresh = withoutSheets(nudges, sheets);
    // A sheet counts as shown only after it has opened, which another page or a logout may prevent.
    handlePageNudges(fresh, () => sheetsIn(fresh).forEach(([, sheet]) => sheets.add(sheet)));
  });
  useEffect(() => {
    if (nudges && !isCached) {
      runNudges();
    }
  }, [nudges, isCached]);
}

function withoutSheets(nudges: PageNudges | undefined, shown: ReadonlySet<string>): PageNudges {
  const known = sheetsIn(nudges).filter(([, sheet]) => shown.has(sheet));
  return { ...nudges, ...Object.fromEntries(known.map(([kind]) => [kind, undefined])) };
}

const sheetKinds = ['BOTTOMSHEET', 'INTENTCLOSE', 'INTENT_CLOSE_NUDGE'] as const;

function sheetsIn(nudges: PageNudges | undefined): [kind: string, sheet: string][] {
  return sheetKinds.flatMap((kind) => {
    const sheet = nudges?.[kind];
    return sheet ? [[kind, contentOf(sheet.pageResponse)]] : [];
  });
}

/**
 * The visible content of a sheet as a text. Two sheets are the same if they look the same. Their
 * ids don't count, because each answer of the server has new ones.
 */
function contentOf(sheet: PageResponse | undefined): string {
  return JSON.stringify(sheet ?? {}, (name, value: unknown) =>
    invisibleFields.has(name) ? undefined : value,
  );
}

const invisibleFields: ReadonlySet<string> = new Set([
  'action',
  'dataId',
  'pageHash',
  'pageMeta',
  'tracking',
  'trackingContext',
  'endTime',
  'timeRemaining',
]);
