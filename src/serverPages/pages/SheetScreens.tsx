import { Suspense, useEffect, type PropsWithChildren, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { onBackKey } from '@/navigation/backKey';
import { canGoBack, goBack } from '@/navigation/navigationService';
import type { RichActionCard } from '@/network/wire/card';
import { isIOS } from '@/platform/system/platform';
import { ImageURLs } from '@/serverPages/actions/errorScreens/errorCatalogue';
import { ClosePageAction } from '@/serverPages/actions/errorScreens/errorScreenActions';
import {
  ErrorScreenSolidButtonStyle,
  ErrorScreenTitleStyle,
} from '@/serverPages/actions/errorScreens/errorScreenStyles';
import { ValueMapper } from '@/serverPages/cards/ValueMapper';

/** What a sheet's caller hands over; it lives as long as the route. */
interface SheetContent {
  visible?: boolean;
  onClose?: () => void;
  children?: ReactNode;
}

interface SheetRoute<RequestParams> {
  route: { params?: { requestParams?: RequestParams; requestContext?: SheetContent } };
}

/** A sheet around whatever its caller shows in it, closed as the caller says. */
export function BottomSheetRoute({ route }: SheetRoute<{ requestContext?: SheetContent }>) {
  const { requestParams, requestContext } = route.params ?? {};
  const content = requestParams?.requestContext ?? requestContext;
  useSheetBackKey();
  return content?.visible ? (
    <Sheet onClose={content.onClose}>
      <View style={styles.plainContent}>{content.children}</View>
    </Sheet>
  ) : null;
}

/** A sheet that closes by itself. The back key never leaves the app from here. */
export function BottomSheetPageWrapper({ route }: SheetRoute<{ requestContext?: SheetContent }>) {
  useSheetBackKey(true);
  return (
    <Sheet onClose={closeSheet}>
      <View style={styles.content}>{route.params?.requestParams?.requestContext?.children}</View>
    </Sheet>
  );
}

interface FilterParams {
  filterBottomSheetProps?: SheetContent & {
    /** The phone's history isn't complete yet, so there is nothing to filter. */
    showSyncProgressState?: boolean;
  };
}

/** The filters of the transaction history. */
export function FilterBottomSheetPage({ route }: SheetRoute<FilterParams>) {
  const content = route.params?.requestParams?.filterBottomSheetProps;
  useSheetBackKey();
  return content ? (
    <Sheet onClose={content.onClose}>
      {content.showSyncProgressState ? (
        ValueMapper(syncProgressCard)
      ) : (
        <View style={styles.content}>{content.children}</View>
      )}
    </Sheet>
  ) : null;
}

/** Content that fails or is still loading leaves an empty sheet, which can be closed. */
function Sheet({ onClose, children }: PropsWithChildren<{ onClose?: () => void }>) {
  return (
    <ErrorBoundary>
      <BottomSheetPage canDismissBottomSheet onClose={onClose}>
        <ErrorBoundary>
          <Suspense>{children}</Suspense>
        </ErrorBoundary>
      </BottomSheetPage>
    </ErrorBoundary>
  );
}

function closeSheet(): boolean {
  const isCloseable = canGoBack();
  if (isCloseable) {
    goBack();
  }
  return isCloseable;
}

/** The back key closes the sheet, or is passed on where nothing lies under it. */
function useSheetBackKey(isAlwaysTaken = false): void {
  useEffect(() => onBackKey(() => closeSheet() || isAlwaysTaken), [isAlwaysTaken]);
}

const syncProgressCard: RichActionCard = {
  type: 'PrimitiveCard',
  viewType: 'RICH_ACTION_CARD',
  orientation: 'PORTRAIT',
  style: {
    flexDirection: 'column',
    alignItems: 'flex-start',
    paddingLeft: 24,
    paddingRight: 24,
    paddingBottom: isIOS ? 26 : 0,
  },
  icon: { type: 'failure_image', source: ImageURLs.SYNC_PROGRESS, width: 112, height: 125 },
  title: {
    value: {
      text: 'Hang tight! Updating your transaction history',
      type: '',
      showClipboard: false,
      style: { ...ErrorScreenTitleStyle, textAlign: 'left', fontWeight: 'bold' },
      containerStyle: { marginTop: 24, marginBottom: 12 },
    },
  },
  buttons: [
    {
      value: {
        ...ErrorScreenSolidButtonStyle,
        title: 'Okay, got it',
        style: { flex: 1 },
        buttonTextWeight: 'bold',
        buttonTextSize: 18,
      },
      action: ClosePageAction,
    },
  ],
};

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  plainContent: {
    paddingHorizontal: normalizeHorizontal(20),
    paddingTop: normalizeVertical(12),
    paddingBottom: normalizeVertical(30),
  },
  content: {
    // Texts and buttons don't shrink with the window.
    maxHeight: Math.max(400, normalizeVertical(400)),
    paddingHorizontal: normalizeHorizontal(24),
    paddingTop: normalizeVertical(12),
    paddingBottom: normalizeVertical(isIOS ? 56 : 30),
    backgroundColor: tesselPalette.color_gray_50,
  },
});
