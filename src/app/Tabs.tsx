import {
  BottomTabBar,
  createBottomTabNavigator,
  type BottomTabBarProps,
  type BottomTabNavigationOptions,
} from '@react-navigation/bottom-tabs';
import { CommonActions, type ParamListBase } from '@react-navigation/native';
import { startTransition, use, useEffect, useState, type ComponentType } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { IconName, LocalIconName } from '@/assets/icons/iconNames';
import { Icon } from '@/designsystem/icons/Icon';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { TabBannerContext, useTabBarStyle } from '@/designsystem/layout/useTabBarStyle';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { useBottomTabConfig } from '@/navigation/bottomTabConfig';
import type { TagValue } from '@/network/wire/value';
import { unawaited } from '@/platform/async';
import { ownEntry } from '@/platform/json';
import type { BottomTabItem } from '@/platform/remoteConfig/defaults/appSettings';
import { AsyncStorageUtil } from '@/platform/storage/AsyncStorageUtil';
import { lazyView, loadAhead } from '@/platform/ui/lazyView';
import { findPageLayout } from '@/serverPages/pages/pageLayouts';
import { RootPage } from '@/serverPages/pages/root/RootPage';
import { TagView } from '@/serverPages/widgets/TagView';
import { useMockedUser } from '@/session/AuthSlice';

const ICON_SIZE = 24;

const Tab = createBottomTabNavigator<ParamListBase>();

const screenOptions: BottomTabNavigationOptions = {
  headerShown: false,
  headerTitle: '',
  tabBarActiveTintColor: tesselPalette.color_secondary_500,
  tabBarInactiveTintColor: tesselPalette.color_gray_300,
  tabBarAllowFontScaling: false,
  tabBarLabel: TabLabel,
  // Makes up for the padding that each tab has in addition to that of the bar.
  tabBarItemStyle: { marginVertical: -5 },
  tabBarIconStyle: { width: ICON_SIZE, height: ICON_SIZE },
};

/** The bottom tabs. Each shows a page of the server. */
export function Tabs() {
  const { initialRouteName, items } = useBottomTabConfig();
  // The app may only learn this after it has drawn the tabs.
  const isMocked = useMockedUser();
  const offered = items.filter((item) => !(item.performMockAndPlatformCheck && isMocked));
  const { tabBarStyle, tabBarBadgeStyle } = useTabBarStyle();
  const dot = useRewardDot();
  usePreloadedHistory();
  return (
    <Tab.Navigator
      initialRouteName={initialRouteName}
      tabBar={(props) => <TabBar {...props} />}
      screenOptions={{
        ...screenOptions,
        tabBarStyle,
        // The position of the dot is relative to the middle of the icon.
        tabBarBadgeStyle: { ...tabBarBadgeStyle, marginLeft: ICON_SIZE / 2 },
      }}
    >
      {offered.map((item) => (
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
            // A press always leads to the start page of the tab, even if the tab shows another page
            // now.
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

const InAppUpdateWidget = lazyView(
  async () => (await import('@/outside/appUpdate/InAppUpdateWidget')).InAppUpdateWidget,
);

function TabBar(props: BottomTabBarProps) {
  const { bannerHeight } = use(TabBannerContext);
  return (
    <>
      {bannerHeight > 0 && (
        // A browser can't load the widget's code without a connection.
        <ErrorBoundary>
          <InAppUpdateWidget />
        </ErrorBoundary>
      )}
      <BottomTabBar {...props} />
    </>
  );
}

/** Loads the layout of the history page in advance, since the start of the app doesn't load it. */
function usePreloadedHistory(): void {
  useEffect(() => loadAhead(findPageLayout('LEDGER')), []);
}

const startParams = ({ initialUrl, params }: BottomTabItem) => ({
  url: initialUrl,
  isBottomBar: true,
  ...params,
});

/** Draws the icon of a tab in the colour that the bar gives it. */
const tabIcon =
  ({ icon, showNewTag }: BottomTabItem) =>
  ({ color }: { color: string }) => {
    const name = ownEntry(icons, icon);
    return (
      <View>
        {name && <Icon name={name} width={ICON_SIZE} height={ICON_SIZE} fill={color} />}
        {showNewTag && <TagView {...newTagValue} />}
      </View>
    );
  };

/** The icons that tabs can have, by their names in the tab configuration. */
const icons: Readonly<Record<string, IconName | LocalIconName>> = {
  LogoMark: 'LogoMark',
  BottomCard: 'BottomCard',
  BankNote: 'BankNote',
  Deposit: 'Deposit',
  DepositNew: 'DepositNew',
  Gift: 'Gift',
  History: 'History',
  Invest: 'Invest',
};

export const newTagValue: TagValue = {
  type: 'TagValue',
  text: '',
  style: {
    backgroundColor: '#FFF1FC',
    padding: 2,
    marginTop: 0,
    position: 'absolute',
    top: -10,
    left: 10,
    borderRadius: 2,
  },
  richText: {
    type: 'RichTextValue',
    showClipboard: false,
    text: 'New',
    style: { color: '#FF34FF', fontSize: 12, fontWeight: 'semibold', lineHeight: 14 },
  },
};

function TabLabel({ focused, children: name }: { focused: boolean; children: string }) {
  return (
    <Text allowFontScaling={false} style={[styles.label, focused && styles.focused]}>
      {name.charAt(0).toUpperCase() + name.slice(1)}
    </Text>
  );
}

const { isRewardDotDisplayed, setRewardDotDisplayed } = AsyncStorageUtil();

/** The dot on the rewards tab, which is shown until the user has opened the tab once. */
function useRewardDot(): { isShown: boolean; dismiss: () => void } {
  const [isShown, setShown] = useState(false);
  useEffect(() => {
    let isWanted = true;
    unawaited(async () => {
      const wasSeen = await isRewardDotDisplayed();
      if (isWanted) {
        // The dot renders all tabs again, so the first page has priority.
        startTransition(() => setShown(!wasSeen));
      }
    });
    return () => {
      isWanted = false;
    };
  }, []);
  return {
    isShown,
    dismiss: () => {
      setShown(false);
      unawaited(setRewardDotDisplayed);
    },
  };
}

const styles = StyleSheet.create({
  label: {
    ...tesselTypoGraphy.caption.bold,
    fontSize: 10,
    lineHeight: 12,
    marginTop: 8,
    color: tesselPalette.color_gray_500,
  },
  focused: { color: tesselPalette.color_gray_800 },
});
