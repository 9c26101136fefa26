import { NavigationContext, useNavigation } from '@react-navigation/native';
import { use, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { animateFadeIn } from '@/designsystem/animation/screenTransitions';
import { NavBackIcon } from '@/designsystem/icons/Icon';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { tesselColors } from '@/designsystem/tokens/colors';
import { canGoBack, goBack, resetNavigationStack } from '@/navigation/navigationService';
import { Routes, ScreenType } from '@/navigation/Routes';
import type { RichActionCard } from '@/network/wire/card';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { NavigationManager, reportEvent } from '@/platform/analytics/EventManager';
import { EVENT_TYPE } from '@/platform/analytics/eventNames';
import { newId, now } from '@/platform/chance';
import { useInternetConnectionStatus } from '@/platform/device/DeviceInfoSlice';
import { currentState } from '@/platform/storeRef';
import { usePlatformSafeArea } from '@/platform/system/insets';
import { getSession } from '@/session/session';
import { askForUserState } from '../askForUserState';
import { ClientErrorScreenPageBuilder, ErrorScreenType } from './errorCatalogue';
import { ErrorScreenNavigationAction } from './errorScreenActions';
import { ErrorScreenTypes, getErrorScreenData } from './getErrorScreenData';
import { RenderErrorScreen } from './RenderErrorScreen';

/** The screen for errors, which is a page or a bottom sheet. */
export function ErrorPage({ route: { params } }: { route: { params?: Partial<PageRouteParams> } }) {
  const { errorScreenType, screenType, url } = params ?? {};
  const isSheet = screenType === ScreenType.BottomSheet;
  const navigation = useNavigation();

  useEffect(() => {
    navigation.setOptions({
      presentation: isSheet ? 'transparentModal' : 'card',
      headerShown: isErrorHeaderShown(errorScreenType, screenType),
      headerBackImage: BackImage,
      ...(errorScreenType === ErrorScreenType.SOMETHING_WENT_WRONG_GO_BACK && {
        cardStyleInterpolator: animateFadeIn,
      }),
    });
  }, [navigation, isSheet, errorScreenType, screenType]);

  useEffect(() => {
    NavigationManager.setNavigationContext({
      pn: isDeviceBindingError(errorScreenType) ? 'DBError' : 'ErrorPage',
      pgid: 'kvupi-dynam-x999',
      baseImpressionId: newId(),
    });
    reportErrorScreen(errorScreenType, currentState()?.UiContext.pageErrorOrTimeoutState?.url);
  }, [errorScreenType]);

  useContinueOnceOnline(errorScreenType === ErrorScreenType.NO_INTERNET && !isSheet);

  return isSheet ? (
    <BottomSheetPage canDismissBottomSheet onClose={goBack}>
      <ErrorScreenWidget
        errorScreenType={errorScreenType}
        pageScreenType={ScreenType.BottomSheet}
        logErrorURL={url}
      />
    </BottomSheetPage>
  ) : (
    <ErrorScreenWidget errorScreenType={errorScreenType} logErrorURL={url} />
  );
}

/**
 * Leaves the "no internet" screen when the app is online again, if there is no page to go back to.
 * If the phone isn't bound yet, the binding starts again with the choice of the SIM card. Otherwise
 * the home page opens.
 */
function useContinueOnceOnline(isOffline: boolean): void {
  const isOnline = useInternetConnectionStatus();
  useEffect(() => {
    if (isOffline && isOnline && !canGoBack()) {
      const isBound = getSession()?.isUPISessionActive;
      const { url = '' } = isBound ? { url: '/homepage' } : ErrorScreenNavigationAction;
      resetNavigationStack(Routes.Home, { url });
    }
  }, [isOffline, isOnline]);
}

function BackImage() {
  return (
    <View style={styles.backImage}>
      <NavBackIcon width={24} height={24} />
    </View>
  );
}

interface WidgetProps {
  /** An `ErrorScreenType`. Without it, a card shows the way to the system's settings. */
  errorScreenType?: string;
  /** "BottomSheet" if the widget is inside a sheet. */
  pageScreenType?: string;
  /** Replaces the card that belongs to the type. */
  richActionCardProps?: RichActionCard;
  /** The address that has failed. Without it, most errors aren't reported. */
  logErrorURL?: string;
  /** If `false`, the buttons of the settings card don't close the screen before they act. */
  popErrorScreen?: boolean;
  /** Whether the screen has the navigator's header. By default, the type of the error decides. */
  headerShown?: boolean;
}

/** Shows the user what has gone wrong and what to do about it. */
export function ErrorScreenWidget({
  errorScreenType,
  pageScreenType,
  richActionCardProps,
  logErrorURL,
  popErrorScreen,
  headerShown = isErrorHeaderShown(errorScreenType, pageScreenType),
}: WidgetProps) {
  // `undefined` if the widget is outside of a navigator.
  const navigation = use(NavigationContext);
  const { insets } = usePlatformSafeArea();

  useEffect(() => {
    navigation?.setOptions({
      headerShown,
      headerStyle: { backgroundColor: tesselColors.gray[50], elevation: 0 },
      headerShadowVisible: false,
      headerTitle: '',
    });
  }, [navigation, headerShown]);

  useEffect(() => {
    if (logErrorURL) {
      reportErrorScreen(errorScreenType, logErrorURL);
    }
    if (unexplainedErrors.includes(errorScreenType ?? '')) {
      reportEvent('ERROR_EVENT', EVENT_TYPE.SOMETHING_WENT_WRONG, ['Relic'], {
        errorUrl: logErrorURL,
      });
    }
  }, [errorScreenType, logErrorURL]);

  useAppEntryRetry(errorScreenType === ErrorScreenType.NO_INTERNET_APP_ENTRY);

  const card =
    richActionCardProps ??
    (errorScreenType
      ? ClientErrorScreenPageBuilder(errorScreenType, pageScreenType, insets.bottom)
      : getErrorScreenData(ErrorScreenTypes.SETTINGS, popErrorScreen !== false));
  return <RenderErrorScreen screenType={pageScreenType} errorScreenData={card} />;
}

/**
 * If the app was started without a connection, requests the user state whenever the app is online
 * again. The answer opens the landing page.
 */
function useAppEntryRetry(isAppEntry: boolean): void {
  const isOnline = useInternetConnectionStatus();
  useEffect(() => {
    if (isAppEntry && isOnline) {
      void askForUserState();
    }
  }, [isAppEntry, isOnline]);
}

const withHeader: readonly string[] = [
  ErrorScreenType.SOMETHING_WENT_WRONG,
  ErrorScreenType.LOW_CONNECTIVITY,
  ErrorScreenType.SOMETHING_WENT_WRONG_GO_BACK,
];

/** These errors have a header with a back button, unless they are shown in a sheet. */
function isErrorHeaderShown(errorScreenType?: string, screenType?: string): boolean {
  return withHeader.includes(errorScreenType ?? '') && screenType !== ScreenType.BottomSheet;
}

/** The errors whose cause is unknown. They are reported with an event of their own. */
const unexplainedErrors: readonly string[] = [
  ErrorScreenType.SOMETHING_WENT_WRONG,
  ErrorScreenType.SOMETHING_WENT_WRONG_GO_BACK,
  ErrorScreenType.SOMETHING_WENT_WRONG_USER_STATE,
  ErrorScreenType.SOMETHING_WENT_WRONG_RETRY_SIM_SELECT,
];

/** The errors that stop the binding of the phone. They are reported under a name of their own. */
export const DeviceBindingErrorPageTypes: readonly string[] = [
  ErrorScreenType.AIRPLANE_MODE_ON,
  ErrorScreenType.NO_INTERNET,
  ErrorScreenType.SWITCHED_APP,
  ErrorScreenType.NO_SIM,
  ErrorScreenType.FLASH_SMS_RECEIVED,
];

function isDeviceBindingError(errorScreenType?: string): boolean {
  return DeviceBindingErrorPageTypes.includes(errorScreenType ?? '');
}

/** Reports that an error screen is shown, with the address that has failed. */
function reportErrorScreen(errorScreenType?: string, errorURL?: string): void {
  reportEvent(
    'ERROR_EVENT',
    isDeviceBindingError(errorScreenType) ? 'DBError_pg_ld' : 'Error_pg_ld',
    ['ALL'],
    { t: now(), errorScreenType, ...(errorURL && { errorURL }) },
  );
}

const styles = StyleSheet.create({ backImage: { paddingHorizontal: 20 } });
