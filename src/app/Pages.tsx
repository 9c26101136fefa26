import {
  NavigationContainer,
  type InitialState,
  type ParamListBase,
  type RouteProp,
} from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import { useEntryEffect } from '@/launch/laterEntries';
import { useRouteResolver } from '@/launch/routeResolver';
import { useHardwareBackKey } from '@/navigation/backKey';
import { linkingConfig } from '@/navigation/linkingConfig';
import { navigationRef } from '@/navigation/navigationRef';
import { canGoBack, goBack } from '@/navigation/navigationService';
import { Routes } from '@/navigation/Routes';
import { useHeaderSetting } from '@/pages/root/pageHeader';
import { useSIMStateDetector } from '@/platform/device/simCards';
import type * as Development from './development/RouteParameters';
import './features';
import { routeTable } from './routeTable';
import { commonOptions } from './screenOptions';

/** The root stack: every screen of the app is one of its routes. */
const Stack = createStackNavigator<ParamListBase>();

interface Props {
  initialState?: InitialState;
}

/** The app's own screens, and what holds for all of them. */
export function Pages({ initialState }: Props) {
  useHardwareBackKey();
  useEntryEffect();
  useSIMStateDetector();
  const onReady = useRouteResolver();
  return <NavigationComponent initialState={initialState} onReady={onReady} />;
}

/** The one navigator of the app. */
export function NavigationComponent({ initialState, onReady }: Props & { onReady: () => void }) {
  const setting = useHeaderSetting();
  return (
    <NavigationContainer
      ref={navigationRef}
      initialState={initialState}
      onReady={onReady}
      linking={linkingConfig}
      documentTitle={{ enabled: false }}
    >
      <Stack.Navigator
        initialRouteName={Routes.BottomTab}
        screenOptions={commonOptions}
        screenLayout={ScreenBox}
      >
        {routeTable.map(({ name, screen = MissingScreen, options, initialParams }) => (
          <Stack.Screen
            key={name}
            name={name}
            component={screen}
            options={
              typeof options === 'function' ? ({ route }) => options(route, setting) : options
            }
            initialParams={initialParams}
          />
        ))}
      </Stack.Navigator>
    </NavigationContainer>
  );
}

/**
 * In a browser the stack lets a screen grow with its content, for the window to scroll. Ours scroll
 * themselves, so they must be no larger than the place that is left for them.
 */
function ScreenBox({ children }: PropsWithChildren) {
  return <View style={StyleSheet.absoluteFill}>{children}</View>;
}

// Stands here in full for the bundler, like the one in App.tsx.
const RouteParameters =
  process.env.EXPO_PUBLIC_ENVIRONMENT === 'local'
    ? (require('./development/RouteParameters') as typeof Development).RouteParameters
    : undefined;

/** Stands in for the screens that the app doesn't have yet. */
function MissingScreen({ route }: { route: RouteProp<ParamListBase> }) {
  return (
    <View style={styles.page}>
      <TextView variant={TypographyVariant.Body1} style={styles.text}>
        {`There is no screen for the route "${route.name}" yet.`}
      </TextView>
      {RouteParameters && <RouteParameters params={route.params} />}
      {canGoBack() && (
        <TesselButton value={{ title: 'Go back', buttonViewType: 'SOLID' }} onClick={goBack} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    justifyContent: 'center',
    gap: 24,
    padding: 24,
    backgroundColor: tesselPalette.color_gray_50,
  },
  text: { textAlign: 'center' },
});
