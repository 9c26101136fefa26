import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/TesselImageComponent';
import { TesselRichTextView } from '@/designsystem/text/TesselRichTextView';
import { TypographyVariant } from '@/designsystem/tokens/TypographyVariant';
import { mixedRows } from './mixedViews';

/** The sixty views, drawn by the design system from their records. */
export function PageOfRecords() {
  return mixedRows.map(({ text, picture, button }, index) => (
    <View key={index} style={styles.row}>
      <TesselImageComponent value={picture} />
      <TesselRichTextView richTextValue={text} variant={TypographyVariant.Body2} />
      <TesselButton value={button} onClick={() => undefined} />
    </View>
  ));
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56 },
});
