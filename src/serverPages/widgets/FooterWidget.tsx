import { StyleSheet, View } from 'react-native';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import type { FooterWidgetData, WidgetProps } from '@/network/wire/widget';

/** The picture at the end of a page. */
export function FooterWidget({ widgetData }: WidgetProps<FooterWidgetData>) {
  return (
    <View style={styles.column}>
      <TesselImageComponent value={widgetData.imageValue} resizeMode="contain" />
    </View>
  );
}

// `overflow` is needed because the picture may be wider than the window.
const styles = StyleSheet.create({
  column: { alignItems: 'center', marginBottom: 2, overflow: 'hidden' },
});
