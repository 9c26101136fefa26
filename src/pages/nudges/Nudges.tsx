import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useActionHandler } from '@/actions/useActionHandler';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { onBackKey } from '@/navigation/backKey';
import { goBack } from '@/navigation/navigationService';
import type { Action } from '@/network/wire/action';
import type { PageResponse } from '@/network/wire/page';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { WrappedMultiWidgetPage } from '../list/MultiWidgetPage';

export interface NudgeParams extends Pick<PageRouteParams, 'url' | 'canDismissBottomSheet'> {
  nudgeWidgetData?: PageResponse;
  /** Runs once the sheet has been closed. */
  bottomSheetDismissAction?: Action;
}

/** A sheet that a page raises by itself. */
export function Nudges({ route: { params } }: { route: { params?: NudgeParams } }) {
  const { nudgeWidgetData, bottomSheetDismissAction, canDismissBottomSheet } = params ?? {};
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
