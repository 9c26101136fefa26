import type { StackNavigationOptions } from '@react-navigation/stack';
import { View } from 'react-native';

import { HEADER_DROP, HeaderBackButton } from './HeaderBackButton';
import type { PageHeader } from './pageHeader';
import { WidgetContainer } from '../list/WidgetContainer';

import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import type { TesselTheme } from '@/designsystem/theme/TesselTheme';
import { animateFadeIn } from '@/designsystem/transitions/animateFadeIn';
import { animateFromRight } from '@/designsystem/transitions/animateFromRight';
import { isIOS } from '@/platform/system/platform';
import { actuatedNormalizeVertical } from '@/platform/system/scaling';

import type { PageData } from '@/network/wire/PageData';

interface Surroundings {
  theme: TesselTheme;
  /** Room for the status bar that the root container has not left already. */
  topInset: number;
}

/** The header in the navigator's terms. */
export function headerOptions(
  header: PageHeader,
  { navigationBar, pageHash }: PageData,
  { theme: { typography, colors, dimension }, topInset }: Surroundings,
): StackNavigationOptions {
  const headerStyle = {
    height: actuatedNormalizeVertical(72) + topInset,
    elevation: header.elevation,
    backgroundColor: header.backgroundColor,
  };
  const ownHeaders = {
    STANDARD: undefined,
    EMPTY: () => null,
    WIDGET: () => (
      <View style={[headerStyle, { paddingTop: topInset }]}>
        {/* It stands outside the screen, whose boundary would not catch it. */}
        <ErrorBoundary resetKey={pageHash}>
          {navigationBar && <WidgetContainer widget={navigationBar} dataId={pageHash} />}
        </ErrorBoundary>
      </View>
    ),
  };
  return {
    headerShown: header.isShown,
    header: ownHeaders[header.bar],
    headerTitle: header.title,
    headerTitleAlign: 'left',
    headerTitleStyle: {
      ...typography.body1.medium,
      color: colors.gray[700],
      fontSize: dimension.normalizeHorizontal(18),
      // A margin would make the title narrower than its text.
      left: isIOS ? -20 : 0,
      paddingTop: HEADER_DROP,
    },
    headerLeft: header.hasBackButton ? HeaderBackButton : () => null,
    headerShadowVisible: false,
    headerStyle,
    cardStyleInterpolator: header.isFading ? animateFadeIn : animateFromRight,
    gestureEnabled: isIOS && header.canSwipeBack,
  };
}
