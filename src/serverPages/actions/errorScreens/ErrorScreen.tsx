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
import { EventManager, NavigationManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE, EVENT_TYPE } from '@/platform/analytics/eventNames';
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

/** The screen on which the app shows what went wrong, as a page or as a bottom sheet. */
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

  useWayOn(errorScreenType === ErrorScreenType.NO_INTERNET && !isSheet);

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
 * Offline, a screen that nothing lies below can only wait: once online it goes on by itself to what
 * a binding was cut off from. Elsewhere the user can go back.
 */
function useWayOn(isOffline: boolean): void {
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
  /** An `ErrorScreenType`; the way to the system's settings is shown without one. */
  errorScreenType?: string;
  /** "BottomSheet" inside a sheet. */
  pageScreenType?: string;
  /** Shown in place of what belongs to the type. */
  richActionCardProps?: RichActionCard;
  /** What failed. The screen is reported only with it. */
  logErrorURL?: string;
  /** false: the buttons of the settings card act without closing the screen first. */
  popErrorScreen?: boolean;
  /** Whether the navigator's header stands above; by default the type decides. */
  headerShown?: boolean;
}

/** Tells the user what is in the way and what can be done. */
export function ErrorScreenWidget({
  errorScreenType,
  pageScreenType,
  richActionCardProps,
  logErrorURL,
  popErrorScreen,
  headerShown = isErrorHeaderShown(errorScreenType, pageScreenType),
}: WidgetProps) {
  // None for a view that stands outside a navigator.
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
    if (unexplained.includes(errorScreenType ?? '')) {
      EventManager.triggerGenericClientEvent(
        {
          eventType: CLIENT_EVENT_TYPE.ERROR_SCREEN_RENDER,
          eventName: EVENT_TYPE.SOMETHING_WENT_WRONG,
          params: { errorUrl: logErrorURL },
        },
        ['Relic'],
      );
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
 * Where the app was started offline, asks for the state of the user each time the phone is online
 * again. The answer leads on to the landing page.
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

/** Full pages that a page of the app has led to offer the way back in their header. */
function isErrorHeaderShown(errorScreenType?: string, screenType?: string): boolean {
  return withHeader.includes(errorScreenType ?? '') && screenType !== ScreenType.BottomSheet;
}

const unexplained: readonly string[] = [
  ErrorScreenType.SOMETHING_WENT_WRONG,
  ErrorScreenType.SOMETHING_WENT_WRONG_GO_BACK,
  ErrorScreenType.SOMETHING_WENT_WRONG_USER_STATE,
  ErrorScreenType.SOMETHING_WENT_WRONG_RETRY_SIM_SELECT,
];

/** What keeps the phone from being verified; analytics counts these apart. */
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

/** Reports that an error screen shows, and the address that failed. */
function reportErrorScreen(errorScreenType?: string, errorURL?: string): void {
  EventManager.triggerGenericClientEvent(
    {
      eventType: CLIENT_EVENT_TYPE.ERROR_SCREEN_RENDER,
      eventName: isDeviceBindingError(errorScreenType) ? 'DBError_pg_ld' : 'Error_pg_ld',
      params: { t: now(), errorScreenType, ...(errorURL && { errorURL }) },
    },
    ['ALL'],
  );
}

const styles = StyleSheet.create({ backImage: { paddingHorizontal: 20 } });
