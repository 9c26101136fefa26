import {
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

/** The app's own screens, and what holds for all of them. */
export function Pages({ initialState }: Props) {
  useNotification();
  useHardwareBackKey();
  useEntryEffect();
  useSIMStateDetector();
  const onReady = useRouteResolver();
  useInstallInfo();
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
 * The check of the user begins a moment after a page has come to the front, and a swipe back uncovers
 * the page below earlier still: nothing of it may be drawn until then. Nor may it appear while the
 * page that asks for the app PIN fades in over it.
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
  // The page that asks for the app PIN opens a moment before the state says so.
  const isLeaving = authentication === 'ROUTED_TO_MPIN' && route.name !== Routes.MPIN;
  return isLocked || (wasLocked && isLeaving) ? <LoadingComponent noNavBarChange /> : children;
}

/**
 * In a browser the stack lets a screen grow with its content, for the window to scroll. Ours scroll
 * themselves, so they must be no larger than the place that is left for them.
 */
function ScreenBox({ children }: PropsWithChildren) {
  const isInFront = useIsFocused();
  return (
    <View style={StyleSheet.absoluteFill}>
      {children}
      {/* While the next screen slides in, this one is still in sight. */}
      {isInFront ? <SecondTap /> : <TapCover />}
    </View>
  );
}

/** Takes the second tap on what has led to a screen: it is meant for nothing that has come there. */
function SecondTap() {
  // No tap has led to the screen that the app starts with.
  const [hasBegun] = useState(() => navigationRef.isReady());
  const canTap = useCanTap();
  return hasBegun && !canTap && <TapCover />;
}

const TapCover = () => <View {...keepFocus} style={StyleSheet.absoluteFill} />;
