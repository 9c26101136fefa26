import {
  useNavigation,
  useRoute,
  type NavigationProp,
  type RouteProp,
} from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { hasNativeCall, nativeModule } from '@/native/nativeModule';
import { push } from '@/navigation/navigationService';
import { isUserAt, presentPlace, whenUserIsAt, type Place } from '@/navigation/place';
import { Routes } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { PageNudges } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { IntentTransactionUserAbortData } from '@/network/wire/payment';
import { reportEvent } from '@/platform/analytics/EventManager';
import { APP_SOUNDS, playSound } from '@/platform/assets/sounds';
import { unawaited } from '@/platform/async';
import { newId } from '@/platform/chance';
import { isRecord, ownEntry } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import { isIOS } from '@/platform/system/platform';
import { dismissLottieLoader, triggerSnack } from '@/platform/ui/UiContextSlice';
import { startUpcall } from '@/platform/upcalls/makeUpcall';
import { useActionHandler, type HandleAction } from '@/serverPages/actions/useActionHandler';
import { presentOutsideRequest, type OutsideRequest } from '@/session/outsideRequest';
import { watchAccess } from '@/session/session';
import type { NudgeParams } from './Nudges';

/** Runs the nudges of a page. `onSheetShown` is called if one of them has opened a sheet. */
export type HandlePageNudges = (nudges?: PageNudges, onSheetShown?: () => void) => void;

interface Options {
  /**
   * The nudges belong to the page that has just opened, and not to the screen. For example, the
   * screen of a payment opens the result, starts its nudges and closes. The sheet then opens over the
   * result's own page.
   */
  areForNextPage?: boolean;
}

/**
 * Lets a screen run the nudges of its pages. Some nudges start after a delay. If the user has left
 * the screen by then, they wait until the user comes back. If another page arrives on the same
 * screen, the last nudge that still waits is cancelled.
 */
export function usePageNudge({ areForNextPage = false }: Options = {}): {
  handlePageNudges: HandlePageNudges;
} {
  const { handler } = useActionHandler();
  const navigation = useNavigation<NavigationProp<object>>();
  const { params } = useRoute<RouteProp<{ page?: Partial<PageRouteParams> }>>();
  const cancelLast = useRef(() => {});

  const startsOnReturn = useRef(new Set<() => void>());
  useEffect(
    () =>
      navigation.addListener('focus', () => {
        const starts = [...startsOnReturn.current];
        startsOnReturn.current.clear();
        starts.forEach((start) => start());
      }),
    [navigation],
  );

  /** Starts the delay again when the user comes back, if they were on another page at its end. */
  function runLater(run: () => void, nudge: Nudge<object>, nextPage?: Place): void {
    const startAgain = () => runLater(run, nudge, nextPage);
    const timer = setTimeout(() => {
      if (nudge.endsApp || (areForNextPage ? isUserAt(nextPage) : navigation.isFocused())) {
        run();
      } else if (areForNextPage) {
        void whenUserIsAt(nextPage).then((isBack) => isBack && startAgain());
      } else {
        startsOnReturn.current.add(startAgain);
      }
    }, nudge.delay);
    cancelLast.current = () => {
      clearTimeout(timer);
      startsOnReturn.current.delete(startAgain);
    };
  }

  const handlePageNudges: HandlePageNudges = (nudges, onSheetShown) => {
    cancelLast.current();
    const arrival = {
      url: params?.url,
      onSheetShown,
      handler,
      mayOpenPages: watchAccess(),
      outsideRequest: presentOutsideRequest(),
    };
    for (const [kind, data] of Object.entries(nudges ?? {})) {
      const nudge = isRecord(data) && ownEntry<Nudge<object>>(pageNudges, kind);
      if (!nudge) {
        continue;
      }
      const run = () => {
        if (arrival.mayOpenPages()) {
          shownNudges.add(data);
        }
        nudge.run(data, arrival);
      };
      if (nudge.delay) {
        runLater(run, nudge, areForNextPage ? presentPlace() : undefined);
      } else {
        run();
      }
    }
  };
  return { handlePageNudges };
}

const shownNudges = new WeakSet<object>();

/** Whether a screen has run this nudge. A sheet that was not allowed to open doesn't count. */
export const wasShown = (nudge: object = {}): boolean => shownNudges.has(nudge);

/** The facts about the arrival of a page that its nudges need. */
interface Arrival {
  /** The address of the screen on which the page arrived. */
  url?: string;
  onSheetShown?: () => void;
  handler: HandleAction;
  mayOpenPages: () => boolean;
  outsideRequest: OutsideRequest;
}

interface Nudge<Data> {
  /**
   * How long after the arrival the nudge runs, in milliseconds. Without a delay, it runs at once.
   */
  delay?: number;
  /** The app that has asked for a payment waits for this nudge, wherever the user is. */
  endsApp?: boolean;
  run: (data: Data, arrival: Arrival) => void;
}

type NudgeOf<Kind extends keyof PageNudges> = Nudge<NonNullable<PageNudges[Kind]>>;

const endIntent: NudgeOf<'INTENTCLOSE'> = {
  delay: 500,
  endsApp: true,
  run({ closeIntentData, pageTimeout, pageResponse }, arrival) {
    const appClosesIn = pageTimeout ?? 5000;
    const close = {
      intentPayData: closeIntentData ?? IntentTransactionUserAbortData,
      intentClosePageTimeout: appClosesIn,
    };
    startUpcall('closeIntentWithData', close, arrival.mayOpenPages, arrival.outsideRequest);
    showSheet(
      { nudgeWidgetData: pageResponse, canDismissBottomSheet: false, appClosesIn },
      arrival,
    );
  },
};

/** The nudges by their kind. Other kinds, such as "OVERLAY", are handled by the page's layout. */
const pageNudges: { readonly [Kind in keyof PageNudges]: NudgeOf<Kind> } = {
  TOAST: {
    run: ({ toastImage, toastMessage, toastType, toastPosition, floatOffset }) =>
      dispatch(
        triggerSnack({
          image: toastImage,
          message: toastMessage,
          duration: 2000,
          snackbarType: toastType,
          toastPosition,
          floatOffset,
        }),
      ),
  },
  AUDIO: {
    run({ resource = '' }) {
      if (APP_SOUNDS.includes(resource)) {
        playSound(resource.toLowerCase());
      }
    },
  },
  BOTTOMSHEET: {
    delay: 500,
    run: ({ pageResponse, canDismissBottomSheet, action }, arrival) =>
      showSheet(
        {
          nudgeWidgetData: pageResponse,
          canDismissBottomSheet,
          bottomSheetDismissAction: action,
        },
        arrival,
      ),
  },
  INTENTCLOSE: endIntent,
  INTENT_CLOSE_NUDGE: endIntent,
  INAPPREVIEW: {
    delay: 100,
    run({ action }, arrival) {
      if (arrival.mayOpenPages()) {
        unawaited(() =>
          triggerInAppReview(
            (state) => handleAppReviewFail(state, action, arrival),
            (state) => handleAppReviewSuccess(state, action, arrival),
          ),
        );
      }
    },
  },
};

function showSheet(
  content: Omit<NudgeParams, 'url'>,
  { onSheetShown, mayOpenPages }: Arrival,
): void {
  if (mayOpenPages()) {
    const params: NudgeParams = { ...content, url: isIOS ? 'nudge' : '' };
    push(Routes.Nudge, params);
    onSheetShown?.();
  }
}

type ReviewEnd = (reviewState: string, action: Action | undefined, arrival: Arrival) => void;

const handleAppReviewFail: ReviewEnd = (...end) => endReview('inAppReview_fail', ...end);
const handleAppReviewSuccess: ReviewEnd = (reviewState, ...end) =>
  endReview(
    reviewState === 'SUCCESS' ? 'inAppReview_complete' : 'inAppReview_fail',
    reviewState,
    ...end,
  );

function endReview(
  ck: string,
  reviewState: string,
  action: Action | undefined,
  { url, handler, mayOpenPages }: Arrival,
): void {
  const en = 'inAppReview_functional';
  reportEvent('Functional_Event', en, ['Vurorov', 'Relic'], { en, iid: newId(), ck, pn: url });
  dispatch(dismissLottieLoader());
  if (action && mayOpenPages()) {
    void handler({ ...action, params: { ...action.params, reviewState } });
  }
}

type ReviewListener = (reviewState: string) => void;

/** Shows the store's review prompt. Without the native module for it, this does nothing. */
export async function triggerInAppReview(
  onFailure: ReviewListener,
  onSuccess: ReviewListener,
): Promise<void> {
  if (hasNativeCall('InAppReviewModule', 'triggerInAppReview')) {
    await nativeModule('InAppReviewModule').triggerInAppReview(onSuccess, onFailure);
  }
}
