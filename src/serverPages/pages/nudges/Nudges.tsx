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
  /** Runs once the sheet has been closed. */
  bottomSheetDismissAction?: Action;
  /** The phone closes the app after so many milliseconds. */
  appClosesIn?: number;
}

/** A sheet that a page raises by itself. */
export function Nudges({ route: { params } }: { route: { params?: NudgeParams } }) {
  const { nudgeWidgetData, bottomSheetDismissAction, appClosesIn } = params ?? {};
  const isAppLeftOpen = useLeftOpen(appClosesIn);
  const canDismissBottomSheet = isAppLeftOpen || params?.canDismissBottomSheet;
  const { handler } = useActionHandler();
  function close() {
    // Going back afterwards would close the page that the action opens.
    goBack();
    if (bottomSheetDismissAction) {
      void handler(bottomSheetDismissAction);
    }
  }
  const navigation = useNavigation();
  const takeBackKey = useEffectEvent(() => {
    const isInFront = navigation.isFocused();
    // A sheet of which nothing is said offers no other way out, and may have no button.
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

const LATEST_CLOSE = 3_000;

/** A phone that fails to close the app would leave the user before a sheet without a way out. */
function useLeftOpen(appClosesIn?: number): boolean {
  const [isLeftOpen, setLeftOpen] = useState(false);
  useEffect(() => {
    if (appClosesIn === undefined) {
      return undefined;
    }
    const timer = setTimeout(() => setLeftOpen(true), appClosesIn + LATEST_CLOSE);
    return () => clearTimeout(timer);
  }, [appClosesIn]);
  return isLeftOpen;
}
