import { StyleSheet, View } from 'react-native';
import { ActiveText } from '@/cards/parts/ActiveText';
import { useStyles } from '@/designsystem/styles/useStyles';
import { FontWeight } from '@/designsystem/tokens/FontWeight';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import type { RichTextTitleData } from '@/network/wire/RichTextTitleData';
import type { WidgetProps } from '@/network/wire/WidgetProps';
import { listOf } from '@/platform/json/listOf';
import { TapArea } from './TapArea';

export function RichTextTitleWidget({ widgetData }: WidgetProps<RichTextTitleData>) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  const { renderableComponents, orientation, containerStyle } = widgetData;
  return (
    <View
      style={[
        orientation === 'PORTRAIT' ? styles.column : styles.row,
        formatViewStylesForUI(containerStyle),
      ]}
    >
      {listOf(renderableComponents).map(({ value, action }, index) => (
        <TapArea key={index} action={action}>
          <ActiveText
            richTextValue={value}
            variant={TypographyVariant.Body1}
            weight={FontWeight.Regular}
            style={formatTextStylesForUI(value?.style)}
            icon={value?.icon}
          />
        </TapArea>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flexDirection: 'column', flexWrap: 'nowrap' },
  row: { flexDirection: 'row', flexWrap: 'wrap' },
});
