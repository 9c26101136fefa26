import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { onBackKey } from '@/navigation/backKey';
import { goBack } from '@/navigation/navigationService';
import type { Action } from '@/network/wire/action';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { WrappedMultiWidgetPage } from '../list/MultiWidgetPage';

export interface NudgeParams extends Pick<PageRouteParams, 'url' | 'canDismissBottomSheet'> {
  nudgeWidgetData?: PageResponse;
  /** Runs after the user has closed the sheet. */
  bottomSheetDismissAction?: Action;
  /** The phone is due to close the app after this time, in milliseconds. */
  appClosesIn?: number;
}

/** The sheet that opens because a page from the server has a nudge. */
export function Nudges({ route: { params } }: { route: { params?: NudgeParams } }) {
  const { nudgeWidgetData, bottomSheetDismissAction, appClosesIn } = params ?? {};
  const isAppLeftOpen = useLeftOpen(appClosesIn);
  const canDismissBottomSheet = isAppLeftOpen || params?.canDismissBottomSheet;
  const { handler } = useActionHandler();
  function close() {
    // The sheet has to close first. Later, `goBack` would close the page that the action opens.
    goBack();
    if (bottomSheetDismissAction) {
      void handler(bottomSheetDismissAction);
    }
  }
  const navigation = useNavigation();
  const takeBackKey = useEffectEvent(() => {
    const isInFront = navigation.isFocused();
    // If `canDismissBottomSheet` is missing, the back key may be the only way to close the sheet.
    if (isInFront && canDismissBottomSheet !== false) {
      close();
    }
    return isInFront;
  });
  useEffect(() => onBackKey(() => takeBackKey()), []);

  return (
    <BottomSheetPage
      onClose={close}
      canDismissBottomSheet={canDismissBottomSheet}
      isDismissActionPresent={bottomSheetDismissAction !== undefined}
    >
      <WrappedMultiWidgetPage pageData={nudgeWidgetData} />
    </BottomSheetPage>
  );
}

/** How late the phone may close the app, in milliseconds. */
const CLOSE_TOLERANCE_MS = 3_000;

/**
 * Whether the app is still open although the phone should have closed it. The user would be stuck
 * then, because the sheet can't be closed while the app is about to close.
 */
function useLeftOpen(appClosesIn?: number): boolean {
  const [isLeftOpen, setLeftOpen] = useState(false);
  useEffect(() => {
    if (appClosesIn === undefined) {
      return undefined;
    }
    const timer = setTimeout(() => setLeftOpen(true), appClosesIn + CLOSE_TOLERANCE_MS);
    return () => clearTimeout(timer);
  }, [appClosesIn]);
  return isLeftOpen;
}
