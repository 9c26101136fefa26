import { useNavigation } from '@react-navigation/native';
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

/** The content that a caller passes to a sheet, as parameters of the sheet's route. */
interface SheetContent {
  visible?: boolean;
  onClose?: () => void;
  children?: ReactNode;
}

interface SheetRoute<RequestParams> {
  route: { params?: { requestParams?: RequestParams; requestContext?: SheetContent } };
}

/** A sheet that shows the caller's content. The caller's `onClose` has to close it. */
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

/**
 * A sheet that shows the caller's content and closes itself. The back key never leaves the app
 * while this sheet is open.
 */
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
    /**
     * The phone doesn't have the whole history yet, so the sheet says so in place of the filters.
     */
    showSyncProgressState?: boolean;
  };
}

/** The sheet with the filters of the transaction history. */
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

/** While the content is loading, or if it fails, the sheet is empty and can still be closed. */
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

/**
 * Closes the sheet when the back key is pressed. If there is no page below the sheet, the next
 * listener gets the press, unless `isAlwaysTaken` is set. A sheet that is sliding out takes none.
 */
function useSheetBackKey(isAlwaysTaken = false): void {
  const navigation = useNavigation();
  useEffect(
    () => onBackKey(() => navigation.isFocused() && (closeSheet() || isAlwaysTaken)),
    [navigation, isAlwaysTaken],
  );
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
    // Texts and buttons keep their size in a small window, so this limit doesn't go below 400.
    maxHeight: Math.max(400, normalizeVertical(400)),
    paddingHorizontal: normalizeHorizontal(24),
    paddingTop: normalizeVertical(12),
    paddingBottom: normalizeVertical(isIOS ? 56 : 30),
    backgroundColor: tesselPalette.color_gray_50,
  },
});
