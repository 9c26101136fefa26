import type { InitialState } from '@react-navigation/native';
import { NavigationContainer } from '@react-navigation/native';
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { linkingConfig } from '@/navigation/linkingConfig';
import { navigationRef } from '@/navigation/navigationRef';
import { Routes } from '@/navigation/Routes';
import { useHeaderSetting } from '@/pages/root/headerOptions';
import { MissingScreen } from './MissingScreen';
import { routeTable } from './routeTable';
import { commonOptions } from './screenOptions';
import { Stack } from './Stack';

interface Props {
  initialState?: InitialState;
  onReady: () => void;
}

/** The one navigator of the app. */
export function NavigationComponent({ initialState, onReady }: Props) {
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
