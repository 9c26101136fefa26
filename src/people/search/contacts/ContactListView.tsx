import { FlashList, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list';
import { useDeferredValue, useLayoutEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, Text, View, type Animated } from 'react-native';
import { LoadingComponent } from '@/designsystem/animation/LoadingComponent';
import { nativeDriver } from '@/designsystem/animation/nativeDriver';
import { ErrorBoundary } from '@/designsystem/layout/ErrorBoundary';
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
  /** Somebody was chosen. */
  onPress: (contact: ContactDetails) => void;
  /** Follows the list as it is scrolled, on phones without the app's help. */
  scrollOffset?: Animated.Value;
  /** The part of the list that may lie below the screen while it stands at its top. */
  hiddenHeight?: number;
}

type Item = ContactDetails | Heading;

interface Heading {
  heading: string;
}

/** Draws the contacts of a list; what stands in their place is the caller's. */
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
  const [read, setRead] = useState({ text: searchQuery, pages: 1, id: 0 });
  // Each text is read from the top. Rows are reused for that, unless there are many of them by now.
  if (read.text !== searchQuery) {
    setRead({ text: searchQuery, pages: 1, id: read.pages > 1 ? read.id + 1 : read.id });
  }
  useLayoutEffect(() => {
    list.current?.scrollToTop({ animated: false });
    scrollOffset?.setValue(0);
  }, [searchQuery, scrollOffset]);

  // A letter draws what is in sight. The rows below that follow once it is painted.
  const isPainted = useDeferredValue(searchQuery) === searchQuery;
  const drawDistance = read.pages > 1 ? DRAW_DISTANCE.scrolling : DRAW_DISTANCE.resting;

  const items = sections.flatMap(itemsOf);
  const shown = enablePagination ? items.slice(0, read.pages * PAGE_LENGTH) : items;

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
            key={read.id}
            ref={list}
            data={shown}
            keyExtractor={keyOf}
            getItemType={typeOf}
            renderItem={renderItem}
            renderScrollComponent={FollowedScrollView}
            stickyHeaderIndices={headingPlaces(shown)}
            stickyHeaderConfig={stickyHeaderConfig}
            maintainVisibleContentPosition={moving}
            onLoad={() => setLoaded(true)}
            onEndReached={() => {
              if (shown.length < items.length) {
                setRead({ ...read, pages: read.pages + 1 });
              }
            }}
            onEndReachedThreshold={END_THRESHOLD}
            drawDistance={isPainted ? drawDistance : 0}
            // Else rows that lie out of sight are kept, and a letter draws them too.
            maxItemsInRecyclePool={0}
            {...whenDragged(() => Keyboard.dismiss())}
            keyboardShouldPersistTaps="handled"
            scrollEnabled={shown.length > 2}
            scrollEventThrottle={16}
            // Else a page around it takes its drags on Android.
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
/** In lengths of the screen: a fast flick must not end at the end of a page. */
const END_THRESHOLD = 4;
/** In points. A fast flick shows no empty places with much. */
const DRAW_DISTANCE = { resting: 100, scrolling: 1000 };
const ROOM_BELOW = 120;
const moving = { disabled: true };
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
  /** Lies over the heading itself while its section is scrolled. */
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
      onPress={(event) => onPress(presses.meant(contact, event))}
      isPressMeant={(event) => presses.meant(contact, event) === contact}
    />
  );
}

/** All that the card tells. A name may be cut there. */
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
