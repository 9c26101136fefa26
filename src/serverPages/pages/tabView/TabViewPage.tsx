import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { TabViewData } from '@/network/wire/widget';
import { listOf, textOf } from '@/platform/json';
import { BottomBarSlot } from '../list/MultiWidgetPage';
import { NestedPageContext } from '../list/PageList';
import type { PageLayoutProps } from '../pageLayouts';
import { ScreenAside } from './ScreenAside';
import { TabStrip } from './TabStrip';
import { TabView } from './TabView';

/** So many titles stay where they are when one of them is pressed, and aren't repeated. */
const FEW_TABS = 4;

/** A strip of titles over the page of the selected one. Each page is fetched by itself. */
export function TabViewPage({ page, askedAt }: PageLayoutProps) {
  const [slot] = listOf(page.slots);
  const tabs = tabsIn(slot?.widget?.data as TabViewData | undefined);
  const [rounds, setRounds] = useState(1);
  const [chosen, setChosen] = useState(0);
  // The page in front comes first.
  const areAllDrawn = useDeferredValue(true, false);
  if (!slot?.widget) {
    return null;
  }

  const hasMany = tabs.length > FEW_TABS;
  const titles = Array.from({ length: rounds }, () => tabs.map(({ tabTitle }) => tabTitle)).flat();
  // A page that was fetched again may have fewer tabs.
  const selected = chosen < titles.length ? chosen : 0;
  const pageInFront = selected % tabs.length;
  return (
    <View style={styles.page}>
      <TabStrip
        titles={titles}
        selected={selected}
        onSelect={setChosen}
        isMoving={hasMany}
        // After the last title the first one follows.
        onEndReached={() => hasMany && setRounds(rounds + 1)}
      />
      <View style={styles.pages}>
        <NestedPageContext value>
          {tabs.map(({ action }, tab) => {
            const isAside = tab !== pageInFront;
            return isAside && !areAllDrawn ? null : (
              <View
                key={`screen_${tab}`}
                // No key and no reader gets to the pages out of sight.
                {...{ inert: isAside }}
                aria-hidden={isAside}
                style={[StyleSheet.absoluteFill, isAside && styles.aside]}
              >
                <ScreenAside isAside={isAside}>
                  <TabView action={action} tabsAskedAt={askedAt} />
                </ScreenAside>
              </View>
            );
          })}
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
  pages: { flex: 1 },
  aside: { opacity: 0, pointerEvents: 'none' },
});
