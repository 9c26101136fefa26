import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { onBackKey } from '@/navigation/backKey';
import { canGoBack, goBack, navigateToHomepage } from '@/navigation/navigationService';
import { ScreenType } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { dispatch } from '@/platform/storeRef';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { useTapAction } from '@/serverPages/actions/useTapAction';

/** Handles the hardware back key while the screen is focused. */
export function usePageBackKey(
  params: PageRouteParams,
  backAction: Action | null | undefined,
  isLoading: boolean,
): void {
  const navigation = useNavigation();
  const tap = useTapAction();

  const effects: Record<BackPress, () => void> = {
    RUN_ACTION: () => tap(backAction),
    STAY: () => undefined,
    GO_BACK: goBack,
    GO_HOME: () => navigateToHomepage(true),
    PASS_ON: () => void dispatch(dismissLottieLoader()),
  };

  const handleBackKey = useEffectEvent(() => {
    if (!navigation.isFocused()) {
      return false;
    }
    const hasBackAction = Boolean(backAction);
    const press = decideBackPress({ params, hasBackAction, isLoading, canGoBack: canGoBack() });
    effects[press]();
    return press !== 'PASS_ON';
  });

  // The newest listener is asked first. When one of these values changes, the page subscribes
  // again, to come before all listeners that were added in the meantime.
  useEffect(() => onBackKey(() => handleBackKey()), [params, backAction, isLoading]);
}

/** The possible effects of the back key on a page. */
export type BackPress =
  /** Runs the page's `hardwareBackAction`. */
  | 'RUN_ACTION'
  | 'STAY'
  | 'GO_BACK'
  | 'GO_HOME'
  /** Leaves the press to the next listener. */
  | 'PASS_ON';

interface PageOnScreen {
  params: PageRouteParams;
  hasBackAction: boolean;
  isLoading: boolean;
  canGoBack: boolean;
}

export function decideBackPress(page: PageOnScreen): BackPress {
  const { params, hasBackAction, isLoading, canGoBack } = page;
  if (hasBackAction) {
    return 'RUN_ACTION';
  }
  if (params.requestParams?.backDisabled === true) {
    return 'STAY';
  }
  if (showsTransaction(params.url)) {
    // There may be no page to go back to, for example after a payment or a notification.
    return canGoBack ? 'GO_BACK' : isLoading ? 'STAY' : 'GO_HOME';
  }
  return params.screenType === ScreenType.BottomSheet ? 'GO_BACK' : 'PASS_ON';
}

/**
 * Whether the address leads to a transaction. A payment for another app doesn't count, because its
 * pages lead back to that app.
 */
export function showsTransaction(url: string): boolean {
  const names = (parts: string[]) => parts.some((part) => url.includes(part));
  return (
    (names(['/txn/details_v2', '/txn/details_v3']) && !url.includes('INTENT')) ||
    names(['/txn/request/details', '/kv_rewards/transaction/details'])
  );
}
