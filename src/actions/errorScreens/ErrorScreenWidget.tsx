import { NavigationContext } from '@react-navigation/native';
import { use, useEffect } from 'react';
import { tesselColors } from '@/designsystem/tokens/tesselColors';
import type { RichActionCard } from '@/network/wire/CardValue';
import { EventManager } from '@/platform/analytics/EventManager';
import { CLIENT_EVENT_TYPE } from '@/platform/analytics/vocabulary/CLIENT_EVENT_TYPE';
import { EVENT_TYPE } from '@/platform/analytics/vocabulary/EVENT_TYPE';
import { usePlatformSafeArea } from '@/platform/system/usePlatformSafeArea';
import { ClientErrorScreenPageBuilder } from './ClientErrorScreenPageBuilder';
import { ErrorScreenType } from './ErrorScreenType';
import { ErrorScreenTypes, getErrorScreenData } from './getErrorScreenData';
import { isErrorHeaderShown } from './isErrorHeaderShown';
import { RenderErrorScreen } from './RenderErrorScreen';
import { reportErrorScreen } from './reportErrorScreen';
import { useAppEntryRetry } from './useAppEntryRetry';

interface Props {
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

const unexplained: readonly string[] = [
  ErrorScreenType.SOMETHING_WENT_WRONG,
  ErrorScreenType.SOMETHING_WENT_WRONG_GO_BACK,
  ErrorScreenType.SOMETHING_WENT_WRONG_USER_STATE,
  ErrorScreenType.SOMETHING_WENT_WRONG_RETRY_SIM_SELECT,
];

/** Tells the user what is in the way and what can be done. */
export function ErrorScreenWidget({
  errorScreenType,
  pageScreenType,
  richActionCardProps,
  logErrorURL,
  popErrorScreen,
  headerShown = isErrorHeaderShown(errorScreenType, pageScreenType),
}: Props) {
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
