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
  /** The page is a copy. Its nudges ran when it came from the server. */
  isCached?: boolean;
  pageKey: number;
}

/**
 * Does what a page wants done when it comes from the server. Closing a sheet leads back to the page,
 * which may then be fetched anew and bring the same sheet: it shows once for each visit.
 */
export function useArrivalNudges({ nudges, isCached = false, pageKey }: Arrival): void {
  const { handlePageNudges } = usePageNudge();
  const shownSheets = useRef(new Set<string>());
  const navigation = useNavigation<NavigationProp<object>>();
  const { key, params } = useRoute<RouteProp<{ page: PageRouteParams }>>();
  const { requestParams, requestContext, refreshPage } = params;

  // A new visit begins when the page is opened again, or another page on the same screen.
  useEffect(() => {
    shownSheets.current.clear();
  }, [pageKey, requestParams, requestContext, refreshPage]);

  // Another one begins when the user comes back from another tab.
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
    // A sheet counts as shown only once it has opened: something else may have kept it from that.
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

/** Sheets are the same when they look the same: the server gives each answer new ids. */
function contentOf(sheet: PageResponse | undefined): string {
  return JSON.stringify(sheet ?? {}, (name, value: unknown) =>
    unseenFields.has(name) ? undefined : value,
  );
}

const unseenFields: ReadonlySet<string> = new Set([
  'action',
  'dataId',
  'pageHash',
  'pageMeta',
  'tracking',
  'trackingContext',
  'endTime',
  'timeRemaining',
]);
