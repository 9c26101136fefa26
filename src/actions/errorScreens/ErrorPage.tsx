import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { animateFadeIn } from '@/designsystem/animation/screenTransitions';
import { NavBackIcon } from '@/designsystem/icons/Icon';
import { BottomSheetPage } from '@/designsystem/sheet/BottomSheetPage';
import { goBack } from '@/navigation/navigationService';
import { ScreenType } from '@/navigation/Routes';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import { NavigationManager } from '@/platform/analytics/EventManager';
import { newId } from '@/platform/chance';
import { currentState } from '@/platform/storeRef';
import { ErrorScreenType } from './errorCatalogue';
import {
  ErrorScreenWidget,
  isErrorHeaderShown,
  isDeviceBindingError,
  reportErrorScreen,
} from './ErrorScreenWidget';

interface Props {
  route: { params?: Partial<PageRouteParams> };
}

/** The screen on which the app shows what went wrong, as a page or as a bottom sheet. */
export function ErrorPage({ route: { params } }: Props) {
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

function BackImage() {
  return (
    <View style={styles.backImage}>
      <NavBackIcon width={24} height={24} />
    </View>
  );
}

const styles = StyleSheet.create({ backImage: { paddingHorizontal: 20 } });
