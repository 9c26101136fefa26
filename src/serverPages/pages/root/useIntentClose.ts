import { useNavigation, type NavigationProp } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import type { SnackbarData } from '@/designsystem/feedback/Snackbar';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { IntentCloseData } from '@/network/wire/payment';
import { dispatch } from '@/platform/storeRef';
import { isAndroid } from '@/platform/system/platform';
import { triggerSnack } from '@/platform/ui/UiContextSlice';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import { deleteEntryMeta } from '@/session/AuthSlice';

/** Ends a payment that another app has asked for, and returns the result to that app. */
export function useIntentClose(params: PageRouteParams): void {
  const navigation = useNavigation<NavigationProp<{ page: PageRouteParams }>>();
  const hasClosedIntent = useRef(false);
  const { intentCloseData } = params;

  useEffect(() => {
    if (!intentCloseData) {
      return;
    }
    navigation.setParams({ intentCloseData: undefined });
    if (!makeUpcall('closeIntentWithData', intentCloseData)) {
      return;
    }
    hasClosedIntent.current = true;
    dispatch(deleteEntryMeta());
    if (isAndroid) {
      dispatch(triggerSnack(returnNotice(intentCloseData)));
    }
  }, [navigation, intentCloseData]);

  // Only the screen that has ended such a payment does this. If another screen closed late, it
  // would delete how the app was entered since then.
  useEffect(
    () => () => {
      if (hasClosedIntent.current) {
        dispatch(deleteEntryMeta());
      }
    },
    [params],
  );
}

function returnNotice({ intentPayData, intentClosePageTimeout }: IntentCloseData): SnackbarData {
  const outcome = ['Transaction', intentPayData?.Status?.toLowerCase()].filter(Boolean).join(' ');
  return {
    message: `${outcome}, redirecting to source app in`,
    duration: intentClosePageTimeout ?? 5000,
    snackbarType: 'INFO',
    showDismiss: false,
    showRemainingTime: true,
    dismissWithoutAnimate: true,
    textAlign: 'center',
  };
}
