/*
 * Draws a widget's cards through `CardList`, or a single message in their place. The data decides:
 * `failCard` wins even if there are cards as well, and with neither of them nothing is drawn.
 */
import { StyleSheet, View } from 'react-native';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { CardSummaryListData, WidgetProps } from '@/network/wire/widget';
import { listOf } from '@/platform/json';
import { CardList } from '@/serverPages/pages/list/CardList';

export function CardSummaryList({
  widgetData,
  dataId,
  layoutParams,
}: WidgetProps<CardSummaryListData>) {
  const { failCard } = widgetData;
  if (failCard) {
    return (
      <View style={[drawableStyle(failCard.value?.style), styles.wide]}>
        <TesselRichTextView
          richTextValue={failCard.value?.title}
          variant={TypographyVariant.Heading5}
        />
      </View>
    );
  }
  // The check for an empty list keeps `CardList`, with its container style and gaps, from being
  // drawn around nothing.
  const items = listOf(widgetData.renderableComponents);
  return items.length > 0 ? (
    <CardList
      items={items}
      orientation={widgetData.orientation}
      dataId={dataId}
      numGridColumns={widgetData.numGridColumns}
      containerStyle={widgetData.containerStyle}
      gap={widgetData.gap}
      columnGap={widgetData.colGap}
      layoutParams={layoutParams}
    />
  ) : null;
}

/**
 * This comes after the server's style in the array, so the full width wins over a width from the
 * server.
 */
const styles = StyleSheet.create({ wide: { width: '100%' } });
