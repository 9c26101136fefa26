import {
  DefaultTheme,
  NavigationContainer,
  useIsFocused,
  type InitialState,
  type ParamListBase,
} from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { useState, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { keepFocus } from '@/designsystem/layout/keepFocus';
import { useCanTap } from '@/designsystem/layout/useCanTap';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { useInstallInfo } from '@/entry/attribution/useInstallInfo';
import { useEntryEffect } from '@/entry/launch/laterEntries';
import { hasPostponedCheck } from '@/entry/launch/launchRules';
import { accessBeforeCheck } from '@/entry/launch/paymentPages';
import { useRouteResolver } from '@/entry/launch/routeResolver';
import { useHardwareBackKey } from '@/navigation/backKey';
import { linkingConfig } from '@/navigation/linkingConfig';
import { navigationRef } from '@/navigation/navigationRef';
import type { RouteDescriptor } from '@/navigation/routeDescriptor';
import { Routes } from '@/navigation/Routes';
import { useNotification } from '@/outside/push/useNotification';
import { useSIMStateDetector } from '@/platform/device/simCards';
import { useHeaderSetting } from '@/serverPages/pages/root/pageHeader';
import { useAuthenticationState, useSession } from '@/session/AuthSlice';
import './features';
import { routeTable } from './routeTable';
import { commonOptions } from './screenOptions';

/** The root stack: every screen of the app is one of its routes. */
const Stack = createStackNavigator<ParamListBase>();

interface Props {
  initialState?: InitialState;
}

/** All screens of the app, and the hooks that work for all of them. */
export function Pages({ initialState }: Props) {
  useNotification();
  useHardwareBackKey();
  useEntryEffect();
  useSIMStateDetector();
  const onReady = useRouteResolver();
  useInstallInfo();
  return <NavigationComponent initialState={initialState} onReady={onReady} />;
}

/** The background is visible for a moment when a tab opens that hasn't drawn its page yet. */
const theme = {
  ...DefaultTheme,
  colors: { ...DefaultTheme.colors, background: tesselPalette.color_gray_50 },
};

/** The root navigator of the app. */
export function NavigationComponent({ initialState, onReady }: Props & { onReady: () => void }) {
  const setting = useHeaderSetting();
  return (
    <NavigationContainer
      ref={navigationRef}
      initialState={initialState}
      onReady={onReady}
      linking={linkingConfig}
      documentTitle={{ enabled: false }}
      theme={theme}
    >
      <Stack.Navigator
        initialRouteName={Routes.BottomTab}
        screenOptions={commonOptions}
        screenLayout={({ children, route }) => (
          <ScreenBox>
            <LockedPage route={route}>{children}</LockedPage>
          </ScreenBox>
        )}
      >
        {routeTable.map(({ name, screen, options, initialParams }) => (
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
 * Hides a page that the user may only see after unlocking the app. The app asks for that a moment
 * after the page has come to the front, and a swipe back shows the page even earlier. It also stays
 * hidden while the page for the app PIN fades in over it.
 */
function LockedPage({ route, children }: PropsWithChildren<{ route: RouteDescriptor }>) {
  const session = useSession();
  const authentication = useAuthenticationState();
  const isLocked =
    hasPostponedCheck({ session, authentication }) && accessBeforeCheck(route) === 'HIDDEN';
  const [wasLocked, setWasLocked] = useState(isLocked);
  if (isLocked && !wasLocked) {
    setWasLocked(true);
  }
  // The page for the app PIN must be visible now. It was locked too, because it has opened a moment
  // before the state changed.
  const isLeaving = authentication === 'ROUTED_TO_MPIN' && route.name !== Routes.MPIN;
  return isLocked || (wasLocked && isLeaving) ? <LoadingComponent noNavBarChange /> : children;
}

/**
 * Limits a screen to the available space, because the app's screens scroll themselves. In a
 * browser, the stack would let them grow with their content, so that the window scrolls.
 */
function ScreenBox({ children }: PropsWithChildren) {
  const isInFront = useIsFocused();
  return (
    <View style={StyleSheet.absoluteFill}>
      {children}
      {/* While the next screen slides in, this one is still visible, but must not take taps. */}
      {isInFront ? <DoubleTapGuard /> : <TapCover />}
    </View>
  );
}

/** Catches the second tap of a double tap that has opened this screen. */
function DoubleTapGuard() {
  // The first screen of the app wasn't opened by a tap.
  const [hasBegun] = useState(() => navigationRef.isReady());
  const canTap = useCanTap();
  return hasBegun && !canTap && <TapCover />;
}

const TapCover = () => <View {...keepFocus} style={StyleSheet.absoluteFill} />;
