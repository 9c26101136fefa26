import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { MovingView } from '@/designsystem/animation/MovingView';
import { number } from '@/designsystem/styles/styleReaders';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { SlotLayoutParams } from '@/network/wire/page';
import type { SearchWidgetData } from '@/network/wire/search';
import { useContactPermission } from '@/people/contacts/useContactPermission';
import { listOf } from '@/platform/json';
import { actuatedNormalizeVertical, windowHeight } from '@/platform/system/windowSize';
import { ActionArea } from '@/serverPages/cards/ActionArea';
import { ValueMapper } from '@/serverPages/cards/ValueMapper';
import { createFolding } from '@/serverPages/pages/animated/folding';
import { ContactSearchContainer } from './ContactSearchContainer';
import { createSearchMotion } from './searchMotion';

interface Props {
  widgetData: SearchWidgetData;
  layoutParams?: SlotLayoutParams;
}

/** A search for people among the phone's contacts, and for others whom the server knows. */
export const ContactSearchPage = (props: Props) =>
  props.widgetData.topContent ? (
    <AnimatedContactSearchPage {...props} />
  ) : (
    <DefaultContactSearchPage {...props} />
  );

const DefaultContactSearchPage = ({ widgetData }: Props) => (
  <ContactSearchContainer searchWidgetData={widgetData} autoFocus {...useContactPermission()} />
);

/** A search below a header, which moves away when the user scrolls the list or types. */
function AnimatedContactSearchPage({ widgetData, layoutParams }: Props) {
  const permission = useContactPermission();
  const headerHeight = heightOf(widgetData);
  const [folding] = useState(createFolding);
  const motion = useMemo(
    () => createSearchMotion(headerHeight, gap, folding),
    [headerHeight, folding],
  );
  // The search needs a background, because it moves over the header and has to hide it.
  const backgroundColor = layoutParams?.backgroundColor ?? tesselPalette.color_gray_50;
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <MovingView
        opacity={motion.headerVisibility}
        shift={motion.headerShift}
        style={[styles.header, { height: headerHeight }]}
      >
        {listOf(widgetData.topContent).map(({ value, action }, index) => (
          <ActionArea key={index} action={action}>
            {ValueMapper(value)}
          </ActionArea>
        ))}
      </MovingView>
      <MovingView
        shift={motion.searchShift}
        style={[styles.search, { top: headerHeight + gap, backgroundColor }]}
      >
        <ContactSearchContainer
          searchWidgetData={widgetData}
          autoFocus={false}
          scrollOffset={motion.scrollY}
          hiddenHeight={headerHeight + gap}
          onSearchFocus={motion.onSearchFocus}
          onSearchBlur={motion.onSearchBlur}
          {...permission}
        />
      </MovingView>
    </View>
  );
}

/**
 * The height of the header. It is limited, because only the list can be scrolled, so some of the
 * list has to be visible below the header. On Android, a height of 0 is scaled to -1.
 */
const heightOf = ({ topContentHeight }: SearchWidgetData) =>
  Math.min(Math.max(0, actuatedNormalizeVertical(number(topContentHeight) ?? 0)), windowHeight / 2);
const gap = actuatedNormalizeVertical(24);

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden' },
  header: { position: 'absolute', top: 0, left: 0, right: 0, overflow: 'hidden' },
  // The search is as high as the page, because it fills the page when it has moved to the top.
  search: { position: 'absolute', left: 0, right: 0, height: '100%' },
});
