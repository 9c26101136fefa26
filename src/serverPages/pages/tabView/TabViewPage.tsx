import { useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { TabViewData } from '@/network/wire/widget';
import { listOf, textOf } from '@/platform/json';
import { BottomBarSlot } from '../list/MultiWidgetPage';
import { NestedPageContext } from '../list/PageList';
import type { PageLayoutProps } from '../pageLayouts';
import { TabStrip } from './TabStrip';
import { TabView } from './TabView';
import { UnfocusedWhileHidden } from './UnfocusedWhileHidden';

/**
 * With more tabs than this, the strip repeats its titles and moves a pressed title to its start.
 */
const FEW_TABS = 4;

/** A strip of tab titles above the page of the selected tab. Each tab fetches its own page. */
export function TabViewPage({ page, askedAt }: PageLayoutProps) {
  const [slot] = listOf(page.slots);
  const tabs = tabsIn(slot?.widget?.data as TabViewData | undefined);
  /** How many times the strip shows all titles. */
  const [rounds, setRounds] = useState(1);
  const [chosen, setChosen] = useState(0);
  // The selected page is drawn first, and the hidden pages when React has time.
  const areAllDrawn = useDeferredValue(true, false);
  if (!slot?.widget) {
    return null;
  }

  const hasMany = tabs.length > FEW_TABS;
  const titles = Array.from({ length: rounds }, () => tabs.map(({ tabTitle }) => tabTitle)).flat();
  // After another fetch, the page may have fewer tabs than before.
  const selected = chosen < titles.length ? chosen : 0;
  const pageInFront = selected % tabs.length;
  return (
    <View style={styles.page}>
      <TabStrip
        titles={titles}
        selected={selected}
        onSelect={setChosen}
        isMoving={hasMany}
        // The strip goes on with the first title after the last one.
        onEndReached={() => hasMany && setRounds(rounds + 1)}
      />
      <View style={styles.pages}>
        <NestedPageContext value>
          {tabs.map(({ action }, tab) => {
            const isHidden = tab !== pageInFront;
            return isHidden && !areAllDrawn ? null : (
              <View
                key={`screen_${tab}`}
                // Keeps the keyboard and screen readers away from hidden pages.
                {...{ inert: isHidden }}
                aria-hidden={isHidden}
                style={[StyleSheet.absoluteFill, isHidden && styles.hidden]}
              >
                <UnfocusedWhileHidden isHidden={isHidden}>
                  <TabView action={action} tabsAskedAt={askedAt} />
                </UnfocusedWhileHidden>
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
  hidden: { opacity: 0, pointerEvents: 'none' },
});
