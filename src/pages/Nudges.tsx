/*
 * Draws the page found in the route's params inside a bottom sheet. Closing the sheet first leaves
 * this screen and then runs the dismiss action, if the params hold one.
 */
import { useActionHandler } from '@/actions/useActionHandler';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { goBack } from '@/navigation/navigationService';
import type { Action } from '@/network/wire/action';
import type { PageResponse } from '@/network/wire/page';
import { WrappedMultiWidgetPage } from './list/MultiWidgetPage';

interface Props {
  route: {
    params?: {
      nudgeWidgetData?: PageResponse;
      bottomSheetDismissAction?: Action;
      canDismissBottomSheet?: boolean;
    };
  };
}

/** A sheet that a page raises by itself. */
export function Nudges({ route: { params = {} } }: Props) {
  // A route without params yields undefined for all three, so the sheet then opens with no page
  // data and closes by going back only.
  const { nudgeWidgetData, bottomSheetDismissAction, canDismissBottomSheet } = params;
  const { handler } = useActionHandler();
  function close() {
    // Going back afterwards would close the page that the action opens.
    goBack();
    if (bottomSheetDismissAction) {
      // Not awaited: closing doesn't wait for the action's outcome.
      void handler(bottomSheetDismissAction);
    }
  }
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
