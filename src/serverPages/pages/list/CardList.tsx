import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect, useState, type PropsWithChildren } from 'react';
import { FlatList, StyleSheet, View, type ViewStyle } from 'react-native';
import { FlatList as GestureFlatList } from 'react-native-gesture-handler';
import { LOADER_TYPES, LottiePageLoader } from '@/designsystem/loader/LottiePageLoader';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { getBottomTabInitialUrls } from '@/navigation/bottomTabConfig';
import { OrientationType, type PrimitiveCard } from '@/network/wire/card';
import type { PageRouteParams } from '@/network/wire/pageRoute';
import type { ServerViewStyle } from '@/network/wire/style';
import type { RenderableComponent } from '@/network/wire/value';
import type { Widget } from '@/network/wire/widget';
import { useActionHandler } from '@/serverPages/actions/useActionHandler';
import { useSingleTap } from '@/serverPages/actions/useTapAction';
import { CardArea } from '@/serverPages/cards/CardArea';
import { ValueMapper } from '@/serverPages/cards/ValueMapper';
import { dismissUnusedLoader, showPageLoader } from '../pageLoader';
import {
  batchSize,
  cardTap,
  columnCount,
  gridItemStyle,
  type CardTap,
  type Grid,
} from './cardListRules';
import { GrowingList } from './GrowingList';
import { NestedPageContext } from './PageList';
import { WidgetContainer } from './WidgetContainer';

const FIRST_CARDS = 10;
/**
 * Lists with up to this many cards draw all of them at once. While a list still has cards to draw,
 * the page draws nothing below it.
 */
const MOST_PLAIN_CARDS = 20;
const END_THRESHOLD = 0.7;

type CardItem = RenderableComponent<PrimitiveCard>;

interface Props extends Grid {
  items: readonly CardItem[];
  /** "LANDSCAPE" gives a horizontal strip, and "GRID" a grid. Otherwise the list is a column. */
  orientation?: PrimitiveCard['orientation'];
  containerStyle?: ServerViewStyle;
  dataId?: string;
  /** Called when a card is tapped. The card's own action doesn't run then. */
  onCardPress?: (position: number, value: PrimitiveCard) => void;
  endReachedCallback?: () => void;
  /** More cards are being loaded, so the list ends with a loader. */
  showPaginatedFooter?: boolean;
  refreshing?: boolean;
  footerWidget?: Widget;
}

/** A list of cards from the server. */
export function CardList({
  items,
  orientation,
  containerStyle,
  dataId = '',
  onCardPress,
  endReachedCallback,
  showPaginatedFooter = false,
  refreshing,
  footerWidget,
  ...grid
}: Props) {
  const [isEndAhead, setEndAhead] = useState(showPaginatedFooter || items.length > FIRST_CARDS);
  const isInPage = use(NestedPageContext);
  const isStrip = orientation === OrientationType.LANDSCAPE;
  const isGrid = orientation === OrientationType.GRID;
  const drawCard = useDrawCard(dataId, onCardPress, isGrid ? grid : undefined);
  // If this line stood above the hook, the React Compiler couldn't keep the cards, and all of them
  // would be drawn again with each rendering of the list.
  const columns = isStrip ? 1 : columnCount(grid);
  const List = isStrip ? GestureFlatList : FlatList;
  const contentStyle = [
    isStrip && { gap: grid.gap || tesselDimension.normalizeHorizontal(12) },
    isGrid && styles.grid,
    footerWidget && styles.filling,
    drawableStyle(containerStyle),
  ];

  // React Native's lists are slow. A short list inside a page doesn't need one, since the page
  // scrolls.
  const isPlain = isInPage && !isStrip && !footerWidget;
  if (isPlain && columns === 1 && endReachedCallback) {
    return (
      <GrowingList
        items={items}
        draw={drawCard}
        first={FIRST_CARDS}
        step={batchSize(items.length)}
        threshold={END_THRESHOLD}
        onEndReached={endReachedCallback}
        loader={<LottiePageLoader type={LOADER_TYPES.PAGINATION_LOADER} />}
        hasMore={showPaginatedFooter}
        style={contentStyle}
      />
    );
  }
  if (isPlain && items.length <= MOST_PLAIN_CARDS && !showPaginatedFooter) {
    const cards = items.map(drawCard);
    return (
      <View style={contentStyle}>
        {columns === 1
          ? cards
          : rowsOf(cards, columns).map((row, index) => (
              <View key={index} style={[styles.row, { columnGap: grid.columnGap }]}>
                {row}
              </View>
            ))}
      </View>
    );
  }
  return (
    <List
      // React Native can't change `horizontal` or `numColumns` of a list that is mounted.
      key={`${isStrip} ${columns}`}
      horizontal={isStrip}
      numColumns={columns}
      columnWrapperStyle={columns > 1 ? { columnGap: grid.columnGap } : undefined}
      data={items}
      extraData={dataId}
      keyExtractor={(_, index) => `${dataId}_${index}`}
      renderItem={({ item, index }) => drawCard(item, index)}
      // React Native draws a list inside another one as a plain view, without a content container.
      style={isInPage && !isStrip && contentStyle}
      contentContainerStyle={contentStyle}
      ListFooterComponent={
        <>
          {(showPaginatedFooter || isEndAhead) && (
            <LottiePageLoader type={LOADER_TYPES.PAGINATION_LOADER} />
          )}
          {footerWidget && <WidgetContainer widget={footerWidget} dataId={dataId} />}
        </>
      }
      ListFooterComponentStyle={footerWidget && styles.footer}
      onEndReached={() => {
        setEndAhead(false);
        endReachedCallback?.();
      }}
      onEndReachedThreshold={END_THRESHOLD}
      refreshing={refreshing}
      // Cards stay mounted when they are scrolled out of sight.
      disableVirtualization
      initialNumToRender={FIRST_CARDS}
      maxToRenderPerBatch={batchSize(items.length)}
      windowSize={batchSize(items.length)}
      keyboardShouldPersistTaps="handled"
      showsVerticalScrollIndicator={false}
      showsHorizontalScrollIndicator={false}
    />
  );
}

/**
 * Returns the function that draws a card. It stays the same when the list gets more cards, so that
 * the cards on screen aren't rendered again.
 */
function useDrawCard(dataId: string, onCardPress: Props['onCardPress'], grid?: Grid) {
  const actionHandler = useActionHandler();
  const tap = useSingleTap(actionHandler);
  useCardListLoader(actionHandler.actionState.isLoading);

  const press = (position: number, { value, action }: CardItem) => {
    if (onCardPress && value) {
      onCardPress(position, value);
    } else {
      tap(action);
    }
  };
  return (item: CardItem, index: number) =>
    item.value ? (
      <CardListItem
        key={`${dataId}_${index}`}
        card={item.value}
        tap={cardTap(item.value, item.action, Boolean(onCardPress))}
        onPress={() => press(index, item)}
        style={grid && gridItemStyle(item.value, index, grid)}
      >
        {ValueMapper(item.value, dataId, item.action)}
      </CardListItem>
    ) : null;
}

interface ItemProps extends PropsWithChildren {
  card: PrimitiveCard;
  tap: CardTap;
  onPress: () => void;
  style?: ViewStyle;
}

function CardListItem({ card, tap, onPress, style, children }: ItemProps) {
  return tap === 'none' ? (
    <View style={style}>{children}</View>
  ) : (
    <CardArea
      card={card}
      activeOpacity={tap === 'dimming' ? 0.2 : 1}
      onPress={onPress}
      style={style}
    >
      {children}
    </CardArea>
  );
}

/**
 * Covers the screen with the app's loader while the action of a card waits for its answer. If a
 * sheet or a page opens over the list, the loader disappears. It returns with the list.
 */
export function useCardListLoader(isLoading: boolean): void {
  const route = use(NavigationRouteContext);
  const { url = '' } = (route?.params ?? {}) as Partial<PageRouteParams>;
  const isTab = [...getBottomTabInitialUrls().values()].includes(url);
  const navigation = use(NavigationContext);

  useEffect(() => {
    if (!isLoading) {
      dismissUnusedLoader();
      return undefined;
    }
    const wait = () => showPageLoader(isTab ? { displayBottomTab: true } : undefined);
    let endWait = (navigation?.isFocused() ?? true) ? wait() : undefined;
    const stop = () => {
      endWait?.();
      endWait = undefined;
      dismissUnusedLoader();
    };
    const endFocus = navigation?.addListener('focus', () => {
      endWait ??= wait();
    });
    const endBlur = navigation?.addListener('blur', stop);
    // The answer may open another page before `isLoading` changes, so the loader has to go here,
    // too.
    return () => {
      endFocus?.();
      endBlur?.();
      stop();
    };
  }, [isLoading, isTab, navigation]);
}

const rowsOf = <Item,>(items: readonly Item[], length: number): Item[][] =>
  Array.from({ length: Math.ceil(items.length / length) }, (_, row) =>
    items.slice(row * length, (row + 1) * length),
  );

const filling: ViewStyle = { flexGrow: 1 };
const styles = StyleSheet.create({
  filling,
  row: { flexDirection: 'row' },
  grid: { ...filling, justifyContent: 'space-around' },
  footer: { ...filling, justifyContent: 'flex-end' },
});
