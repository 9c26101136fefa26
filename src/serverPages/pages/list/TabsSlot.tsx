import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { KeyboardAvoidingWrapper } from '@/designsystem/layout/safeArea';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { Slot, SlotTab } from '@/network/wire/page';
import { reportEvent } from '@/platform/analytics/EventManager';
import { WIDGET_NAME } from '@/platform/analytics/eventNames';
import { newId } from '@/platform/chance';
import { listOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import type { PageLayoutProps } from '../pageLayouts';
import { WrappedMultiWidgetPage } from './MultiWidgetPage';
import { TabsViewTypeMapping } from './TabsViewTypeMapping';
import { WidgetSlot } from './WidgetContainer';

interface Props {
  slot: Slot;
  /** The screen shows nothing except these tabs. */
  isSinglePage?: boolean;
}

/** A row of tabs above the content of the current tab. Only the user can change the current tab. */
export function TabsSlot({ slot, isSinglePage }: Props) {
  const [current, setCurrent] = useState(slot.selected ?? 0);
  const tabs = listOf(slot.tabs);
  const [isAutopay] = useState(() => autopayTitles.has(tabs[current]?.tabValue?.tabTitle));
  if (tabs.length === 0) {
    return null;
  }

  // After another fetch, the page may have fewer tabs than before.
  const shown = tabs[current] ? current : 0;
  const tab = tabs[shown];
  const changeTab = (index: number) => {
    if (isAutopay) {
      reportAutopayTab(tabs[index]?.tabValue?.tabTitle);
    }
    setCurrent(index);
  };
  const Body = isSinglePage ? SingleWidget : NestedPage;
  return (
    <View style={styles.filling}>
      <TabsViewTypeMapping
        viewType={slot.viewType}
        tabs={tabs}
        currentTab={shown}
        onToggle={changeTab}
      />
      {/* Widgets are only drawn again if their data id changes, and the widgets of two tabs may have
          the same id or none. The key makes sure that each tab draws its own widgets. */}
      {tab?.slots?.length ? <Body key={shown} tab={tab} /> : null}
    </View>
  );
}

/** The layout of a screen that shows nothing except tabs. */
export function TabsSlotPage({ page }: PageLayoutProps) {
  const [slot] = listOf(page.slots);
  return <View style={styles.page}>{slot && <TabsSlot slot={slot} isSinglePage />}</View>;
}

function NestedPage({ tab }: { tab: SlotTab }) {
  return <WrappedMultiWidgetPage pageData={{ slots: tab.slots }} />;
}

/** The content of a tab that fills the screen. Only the first widget of such a tab is shown. */
function SingleWidget({ tab }: { tab: SlotTab }) {
  const [slot] = listOf(tab.slots);
  const widget = slot && <WidgetSlot slot={slot} />;
  if (!tab.tabValue?.scrollView) {
    return widget;
  }
  return (
    <KeyboardAvoidingWrapper
      style={styles.filling}
      behavior="height"
      keyboardVerticalOffset={isIOS ? normalizeVertical(100) : 0}
    >
      <ScrollView
        style={styles.filling}
        contentContainerStyle={styles.growing}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
      >
        {widget}
      </ScrollView>
    </KeyboardAvoidingWrapper>
  );
}

/** The titles of the tabs for autopay mandates. Presses on these tabs are reported. */
const autopayTitles = new Set<string | undefined>(['Pending', 'Active', 'Other']);

function reportAutopayTab(title: string | undefined): void {
  const eventName = 'AutopayStatusTabClicked_wd_it';
  reportEvent('ACTION_CLICKED', eventName, ['Vurorov', 'Relic'], {
    en: eventName,
    iid: newId(),
    wn: WIDGET_NAME.TAB_WIDGET,
    ck: 'AutopayStatusTabClicked',
    cv: title,
    pn: 'UPIAutopayMain',
    pid: newId(),
  });
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

const styles = StyleSheet.create({
  filling: { flex: 1 },
  growing: { flexGrow: 1 },
  page: {
    flex: 1,
    backgroundColor: tesselPalette.color_gray_50,
    paddingHorizontal: normalizeHorizontal(24),
    paddingTop: normalizeVertical(8),
  },
});
