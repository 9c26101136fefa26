import { useDeferredValue, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { TabViewData } from '@/network/wire/widget';
import { listOf, textOf } from '@/platform/json';
import { BottomBarSlot } from '../list/MultiWidgetPage';
import { NestedPageContext } from '../list/PageList';
import type { PageLayoutProps } from '../pageLayouts';
import { ScreenAside } from './ScreenAside';
import { FEW_TABS, TabStrip } from './TabStrip';
import { TabView } from './TabView';

/** Pages that are drawn before anybody asks for them, and kept. */
const FIRST_PAGES = 10;

/** A strip of titles over a row of pages, each fetched by itself. */
export function TabViewPage({ page }: PageLayoutProps) {
  const [slot] = listOf(page.slots);
  const tabs = tabsIn(slot?.widget?.data as TabViewData | undefined);
  const [rounds, setRounds] = useState(1);
  const [chosen, setChosen] = useState(0);
  const window = useWindowDimensions();
  const count = tabs.length * rounds;
  // The page in front comes first.
  const drawn = useDeferredValue(Math.min(count, FIRST_PAGES), 1);
  if (!slot?.widget) {
    return null;
  }

  // A page that was fetched again may have fewer tabs.
  const selected = chosen < count ? chosen : 0;
  const places = Array.from({ length: Math.min(drawn, count) }, (_, place) => place);
  if (selected >= places.length && count > 0) {
    places.push(selected);
  }
  return (
    <View style={styles.page}>
      <TabStrip
        titles={tabs.map(({ tabTitle }) => tabTitle)}
        count={count}
        selected={selected}
        onSelect={setChosen}
        onEndReached={() => setRounds((all) => (tabs.length > FEW_TABS ? all * 2 : all))}
      />
      <View style={[styles.pages, { height: window.height - 150 }]}>
        <NestedPageContext value>
          {places.map((place) => (
            <View
              key={`screen_${place}`}
              // No key and no reader gets to the pages out of sight.
              {...{ inert: place !== selected }}
              aria-hidden={place !== selected}
              style={[StyleSheet.absoluteFill, place !== selected && styles.aside]}
            >
              <ScreenAside isAside={place !== selected}>
                <TabView action={tabs[place % tabs.length]?.action} />
              </ScreenAside>
            </View>
          ))}
        </NestedPageContext>
      </View>
      <BottomBarSlot />
    </View>
  );
}

function tabsIn(data: TabViewData | undefined) {
  return listOf(data?.renderableComponents).map(({ value, action }, index) => ({
    tabTitle: textOf(value?.displayText) || `Tab ${index + 1}`,
    action,
  }));
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: tesselPalette.color_gray_50 },
  pages: { flexShrink: 1 },
  aside: { opacity: 0, pointerEvents: 'none' },
});
