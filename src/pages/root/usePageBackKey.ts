/*
 * Turns a press of the back key into one of five answers. The rules choose the answer from the
 * page's state, the table here carries it out, and the returned boolean tells the key's dispatcher
 * whether the press was used up.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useActionHandler } from '@/actions/useActionHandler';
import { canGoBack, goBack, navigateToHomepage } from '@/navigation/navigationService';
import { onBackKey } from '@/navigation/onBackKey';
import type { Action } from '@/network/wire/Action';
import type { PageRouteParams } from '@/network/wire/PageRouteParams';
import { dispatch } from '@/platform/store/storeRef';
import { dismissLottieLoader } from '@/platform/ui/UiContextSlice';
import { decideBackPress, type BackPress } from './decideBackPress';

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
    // The one answer that acts and still lets the press through: it takes the loader away, and the
    // next listener decides.
    PASS_ON: () => void dispatch(dismissLottieLoader()),
  };

  const isTaken = useEffectEvent(() => {
    // A screen that lies beneath another stays mounted and keeps listening, so it must decline
    // here.
    if (!navigation.isFocused()) {
      return false;
    }
    const hasBackAction = Boolean(backAction);
    // `canGoBack()` is asked at the time of the press, because the stack may have changed since
    // the last render.
    const press = decideBackPress({ params, hasBackAction, isLoading, canGoBack: canGoBack() });
    answers[press]();
    return press !== 'PASS_ON';
  });

  // Listening anew puts the page before those who began to listen since.
  useEffect(() => onBackKey(() => isTaken()), [params, backAction, isLoading]);
}
