import { StyleSheet, View } from 'react-native';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import type { QRDisplayData, WidgetProps } from '@/network/wire/widget';
import { QRElement } from './QRElement';

/** Shows the user's own code, for others to scan. */
export function QRWidget({ widgetData }: Pick<WidgetProps<QRDisplayData>, 'widgetData'>) {
  return (
    <View style={styles.place}>
      <QRElement qrString={widgetData.uri} />
    </View>
  );
}

const styles = StyleSheet.create({
  place: { alignItems: 'center', paddingTop: tesselDimension.normalizeVertical(40) },
});
