import { FlashList, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list';
import { useDeferredValue, useLayoutEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, Text, View, type Animated } from 'react-native';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
import { firstRowsAtOnce } from '@/designsystem/layout/firstRowsAtOnce';
import { FollowedScrollView, ScrollOffsetContext } from '@/designsystem/layout/FollowedScrollView';
import { whenDragged } from '@/designsystem/layout/whenDragged';
import { WhileSized } from '@/designsystem/layout/WhileSized';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import { fetchContactSearchHighlightConfig } from '@/platform/remoteConfig/getters';
import { useSetting } from '@/platform/remoteConfig/useSetting';
import { renderCard, type ContactCard } from './contactCards';
import type { ContactDetails, ContactSection } from './ContactDetails';
import type { ContactList, ContactProviderType } from './contactList';
import { createPressWatch, type PressWatch } from './createPressWatch';
import { PrimitiveCardViewV2 } from './PrimitiveCardViewV2';

export interface ContactListViewProps {
  kind: ContactProviderType;
  list: ContactList;
  searchQuery?: string;
  /** Called with the contact whom the user has chosen. */
  onPress: (contact: ContactDetails) => void;
  /** Follows the scroll offset of the list. On phones, native code updates it. */
  scrollOffset?: Animated.Value;
  /** The height of the part of the list that is below the screen until the user scrolls. */
  hiddenHeight?: number;
}

type Item = ContactDetails | Heading;

interface Heading {
  heading: string;
}

/** Draws the contacts of a list. If there are none, the caller draws a placeholder instead. */
export function ContactListView({
  kind,
  list: { sections },
  searchQuery = '',
  onPress,
  scrollOffset,
  hiddenHeight = 0,
}: ContactListViewProps) {
  const { enablePagination, showHighlightTextInSearch, minContactSizeForLoader } = useSetting(
    fetchContactSearchHighlightConfig,
  );
  const list = useRef<FlashListRef<Item>>(null);
  const [isLoaded, setLoaded] = useState(false);
  const [presses] = useState(createPressWatch);
  const [shown, setShown] = useState({ text: searchQuery, pages: 1, id: 0 });
  // For a new text, the list starts at the top again. It reuses its rows for that, unless the user
  // has scrolled so far that there are many of them. Then a new id replaces the whole list.
  if (shown.text !== searchQuery) {
    setShown({ text: searchQuery, pages: 1, id: shown.pages > 1 ? shown.id + 1 : shown.id });
  }
  useLayoutEffect(() => {
    list.current?.scrollToTop({ animated: false });
    scrollOffset?.setValue(0);
  }, [searchQuery, scrollOffset]);

  // When the user types a letter, only the visible rows are drawn at first. The rows below them
  // follow once these are on the screen.
  const isPainted = useDeferredValue(searchQuery) === searchQuery;
  const drawDistance = shown.pages > 1 ? DRAW_DISTANCE.scrolling : DRAW_DISTANCE.resting;

  const items = sections.flatMap(itemsOf);
  const shownItems = enablePagination ? items.slice(0, shown.pages * PAGE_LENGTH) : items;

  const renderItem = ({ item, target }: ListRenderItemInfo<Item>) =>
    'heading' in item ? (
      <SectionHeading
        title={item.heading}
        isOnGray={kind === 'RECHARGE'}
        isCopy={target === 'StickyHeader'}
      />
    ) : (
      <ErrorBoundary resetKey={item}>
        <ContactRow
          contact={item}
          kind={kind}
          query={showHighlightTextInSearch ? searchQuery : undefined}
          presses={presses}
          onPress={onPress}
        />
      </ErrorBoundary>
    );

  return (
    <View style={styles.filling}>
      <ScrollOffsetContext value={scrollOffset}>
        <WhileSized>
          <FlashList
            key={shown.id}
            ref={list}
            data={shownItems}
            keyExtractor={keyOf}
            getItemType={typeOf}
            renderItem={renderItem}
            renderScrollComponent={FollowedScrollView}
            stickyHeaderIndices={headingPlaces(shownItems)}
            stickyHeaderConfig={stickyHeaderConfig}
            maintainVisibleContentPosition={dontKeepPosition}
            onLoad={() => setLoaded(true)}
            onEndReached={() => {
              if (shownItems.length < items.length) {
                setShown({ ...shown, pages: shown.pages + 1 });
              }
            }}
            onEndReachedThreshold={END_THRESHOLD}
            drawDistance={isPainted ? drawDistance : 0}
            overrideProps={firstRowsAtOnce}
            // Otherwise, the list would keep hidden rows, and draw them again for each letter.
            maxItemsInRecyclePool={0}
            {...whenDragged(() => Keyboard.dismiss())}
            keyboardShouldPersistTaps="handled"
            scrollEnabled={shownItems.length > 2}
            scrollEventThrottle={16}
            // Otherwise, a page around the list takes its scroll gestures on Android.
            nestedScrollEnabled
            showsVerticalScrollIndicator={false}
            contentContainerStyle={{ paddingBottom: Math.max(ROOM_BELOW, hiddenHeight) }}
          />
        </WhileSized>
      </ScrollOffsetContext>
      {!enablePagination && !isLoaded && items.length > minContactSizeForLoader ? (
        <LoadingComponent noNavBarChange style={styles.loader} />
      ) : null}
    </View>
  );
}

const PAGE_LENGTH = 50;
/** In screen heights. The next contacts must be there before a fast flick reaches the end. */
const END_THRESHOLD = 4;
/** In points. The large distance avoids gaps in the list after a fast flick. */
const DRAW_DISTANCE = { resting: 100, scrolling: 1000 };
const ROOM_BELOW = 120;
const dontKeepPosition = { disabled: true };
const stickyHeaderConfig = { useNativeDriver: nativeDriver };

const itemsOf = ({ title, data }: ContactSection): readonly Item[] =>
  title ? [{ heading: title }, ...data] : data;
const typeOf = (item: Item) => ('heading' in item ? 'HEADING' : 'CONTACT');
const keyOf = (item: Item, index: number) =>
  `${'heading' in item ? item.heading : item.id}-${index}`;
const headingPlaces = (items: readonly Item[]) =>
  items.flatMap((item, index) => ('heading' in item ? [index] : []));

interface SectionHeadingProps {
  title: string;
  isOnGray: boolean;
  /** This is the copy that covers the real heading and stays at the top while the user scrolls. */
  isCopy: boolean;
}

function SectionHeading({ title, isOnGray, isCopy }: SectionHeadingProps) {
  return (
    <View aria-hidden={isCopy} style={[styles.heading, isOnGray && styles.onGray]}>
      <Text role="heading" allowFontScaling={false} style={styles.title}>
        {title}
      </Text>
    </View>
  );
}

interface ContactRowProps {
  contact: ContactDetails;
  kind: ContactProviderType;
  query?: string;
  presses: PressWatch;
  onPress: (contact: ContactDetails) => void;
}

function ContactRow({ contact, kind, query, presses, onPress }: ContactRowProps) {
  const card = renderCard[kind](contact);
  return (
    <PrimitiveCardViewV2
      data={card}
      highlightTextInTitleOrDesc={query}
      label={labelOf(contact, card)}
      onTouch={() => presses.touch(contact)}
      onPress={(event) => onPress(presses.findTarget(contact, event))}
      isPressMeant={(event) => presses.findTarget(contact, event) === contact}
    />
  );
}

/** Everything that the card says, for screen readers. On the card, a long name may be cut. */
function labelOf({ name, number }: ContactDetails, { description, body }: ContactCard): string {
  const texts = [name, number, description?.value?.text, body?.[0]?.title?.text];
  return [...new Set(texts.map((text) => text?.trim()).filter(Boolean))].join(', ');
}

const styles = StyleSheet.create({
  filling: { flex: 1 },
  loader: { position: 'absolute', top: 40, left: 0, right: 0, alignItems: 'center' },
  heading: { backgroundColor: tesselPalette.color_gray_50 },
  onGray: { backgroundColor: tesselPalette.color_gray_100 },
  title: { ...tesselTypoGraphy.heading6.semibold, color: tesselPalette.color_gray_800 },
});
