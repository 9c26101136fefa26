import {
  createBottomTabNavigator,
  type BottomTabNavigationOptions,
} from '@react-navigation/bottom-tabs';
import { CommonActions, type ParamListBase } from '@react-navigation/native';
import type { ComponentType } from 'react';
import { useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';
import { useBottomTabConfig } from '@/navigation/bottomTabConfig';
import { RootPage } from '@/pages/root/RootPage';
import type { BottomTabItem } from '@/platform/remoteConfig/defaults/BottomTabConfig';
import { isMockedUser } from '@/session/getSession';
import { ICON_SIZE, tabIcon } from './tabIcon';
import { TabLabel } from './TabLabel';
import { useRewardDot } from './useRewardDot';

const Tab = createBottomTabNavigator<ParamListBase>();

const screenOptions: BottomTabNavigationOptions = {
  headerShown: false,
  headerTitle: '',
  tabBarActiveTintColor: tesselPalette.color_secondary_500,
  tabBarInactiveTintColor: tesselPalette.color_gray_300,
  tabBarAllowFontScaling: false,
  tabBarLabel: TabLabel,
  // Each tab has a padding of its own, within that of the bar.
  tabBarItemStyle: { marginVertical: -5 },
  tabBarIconStyle: { width: ICON_SIZE, height: ICON_SIZE },
};

/** The bottom tabs: each shows a server page of its own. */
export function Tabs() {
  const { initialRouteName, items } = useBottomTabConfig();
  const { tabBarStyle, tabBarBadgeStyle } = useTabBarStyle();
  const dot = useRewardDot();
  return (
    <Tab.Navigator
      initialRouteName={initialRouteName}
      screenOptions={{
        ...screenOptions,
        tabBarStyle: {
          ...tabBarStyle,
          // The tabs share the whole width of the bar.
          alignItems: 'stretch',
          borderTopColor: tesselPalette.color_gray_200,
        },
        // The dot's place counts from the middle of the icon.
        tabBarBadgeStyle: { ...tabBarBadgeStyle, marginLeft: ICON_SIZE / 2 },
      }}
    >
      {items.filter(isOffered).map((item) => (
        <Tab.Screen
          key={item.name}
          name={item.name}
          component={RootPage as ComponentType<never> as ComponentType}
          initialParams={startParams(item)}
          options={{
            tabBarIcon: tabIcon(item),
            tabBarBadge: item.showBadge && dot.isShown ? '' : undefined,
          }}
          listeners={({ navigation, route }) => ({
            // Whatever the tab has come to show: a press leads to its start page.
            tabPress: () => {
              const start = CommonActions.replaceParams(startParams(item));
              navigation.dispatch({ ...start, source: route.key });
              if (item.showBadge) {
                dot.dismiss();
              }
            },
          })}
        />
      ))}
    </Tab.Navigator>
  );
}

const isOffered = ({ performMockAndPlatformCheck }: BottomTabItem) =>
  !(performMockAndPlatformCheck && isMockedUser());

const startParams = ({ initialUrl, params }: BottomTabItem) => ({
  url: initialUrl,
  isBottomBar: true,
  ...params,
});
