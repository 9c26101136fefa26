/*
 * Lists the error screens for the gallery, as full pages and as sheets. Screens with an error type
 * are drawn by the real `ErrorPage` from route parameters, while the ready-made cards have no such
 * type and get a sheet of their own. The entries come from the enum objects, so a new type appears
 * without a change here.
 */
import { useNavigation } from '@react-navigation/native';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { ScreenType } from '@/navigation/Routes';
import { ErrorScreenPageData, ErrorScreenType } from './errorCatalogue';
import { ErrorPage } from './ErrorScreen';
import { ErrorScreenTypes, getErrorScreenData } from './getErrorScreenData';
import { RenderErrorScreen } from './RenderErrorScreen';

function errorPages(screenType?: ScreenType): GalleryEntry[] {
  // The record is the full-page content even for a sheet, because `ErrorPage` applies the sheet's
  // styles only when it draws.
  return Object.values(ErrorScreenType).map((errorScreenType) => ({
    name: errorScreenType,
    record: ErrorScreenPageData[errorScreenType],
    ownScreen: true,
    draw: () => (
      <ErrorPage route={{ params: { errorScreenType, screenType, url: '/errorScreen' } }} />
    ),
  }));
}

function ReadyMadeSheet({ kind }: { kind: ErrorScreenTypes }) {
  const { goBack } = useNavigation();
  return (
    // The card has no padding at its foot, so the sheet has to add it.
    <BottomSheetPage
      canDismissBottomSheet
      onClose={goBack}
      customInnerContainerStyle={{ paddingBottom: 24 }}
    >
      <RenderErrorScreen
        screenType={ScreenType.BottomSheet}
        errorScreenData={getErrorScreenData(kind, true)}
      />
    </BottomSheetPage>
  );
}

export const fullPages = errorPages();

export const sheets: GalleryEntry[] = [
  ...errorPages(ScreenType.BottomSheet),
  ...Object.values(ErrorScreenTypes).map((kind) => ({
    name: `Ready-made card: ${kind}`,
    record: getErrorScreenData(kind, true),
    ownScreen: true,
    draw: () => <ReadyMadeSheet kind={kind} />,
  })),
];
