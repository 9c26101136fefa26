import { StyleSheet, View } from 'react-native';
import { drawableStyle } from '@/designsystem/styles/drawableStyle';
import { TesselRichTextView } from '@/designsystem/text/TesselRichTextView';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { CardSummaryListData } from '@/network/wire/CardSummaryListData';
import type { WidgetProps } from '@/network/wire/WidgetProps';
import { CardList } from '@/pages/list/CardList';
import { listOf } from '@/platform/json/listOf';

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

const styles = StyleSheet.create({ wide: { width: '100%' } });
