import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { onBackKey } from '@/navigation/backKey';
import { canGoBack, goBack, navigateToHomepage } from '@/navigation/navigationService';
import { ScreenType } from '@/navigation/Routes';
import type { Action } from '@/network/wire/action';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { dispatch } from '@/platform/storeRef';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';

/** Answers the hardware back key while the screen is in front. */
export function usePageBackKey(
  params: PageRouteParams,
  backAction: Action | null | undefined,
  isLoading: boolean,
): void {
  const navigation = useNavigation();
  const { handler } = useActionHandler();

  const answers: Record<BackPress, () => void> = {
    RUN_ACTION: () => void (backAction && handler(backAction)),
    STAY: () => undefined,
    GO_BACK: goBack,
    GO_HOME: () => navigateToHomepage(true),
    PASS_ON: () => void dispatch(dismissLottieLoader()),
  };

  const isTaken = useEffectEvent(() => {
    if (!navigation.isFocused()) {
      return false;
    }
    const hasBackAction = Boolean(backAction);
    const press = decideBackPress({ params, hasBackAction, isLoading, canGoBack: canGoBack() });
    answers[press]();
    return press !== 'PASS_ON';
  });

  // Listening anew puts the page before those who began to listen since.
  useEffect(() => onBackKey(() => isTaken()), [params, backAction, isLoading]);
}

/** What the back key does on a page. */
export type BackPress =
  /** Runs the action that the page brought for this. */
  | 'RUN_ACTION'
  | 'STAY'
  | 'GO_BACK'
  | 'GO_HOME'
  /** Leaves the press to whoever listened before the page did. */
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
    // Such a page may be all there is, as when a payment or a notification opened it.
    return canGoBack ? 'GO_BACK' : isLoading ? 'STAY' : 'GO_HOME';
  }
  return params.screenType === ScreenType.BottomSheet ? 'GO_BACK' : 'PASS_ON';
}

/** Not for another app's payment, which has ways back of its own. */
export function showsTransaction(url: string): boolean {
  const names = (parts: string[]) => parts.some((part) => url.includes(part));
  return (
    (names(['/txn/details_v2', '/txn/details_v3']) && !url.includes('INTENT')) ||
    names(['/txn/request/details', '/kv_rewards/transaction/details'])
  );
}
