/*
 * Prints the parameters of a route as indented JSON in a grey box.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';

/** What a route was opened with, as JSON: functions are left out. */
export function RouteParameters({ params = {} }: { params?: object }) {
  return (
    <ScrollView testID="route-parameters" style={styles.box}>
      <TextView style={styles.text}>{JSON.stringify(params, null, 2)}</TextView>
    </ScrollView>
  );
}

/**
 * A `ScrollView` grows to fill its parent by default; `flexGrow: 0` keeps the box as low as its
 * text.
 */
const styles = StyleSheet.create({
  box: { flexGrow: 0, padding: 12, borderRadius: 8, backgroundColor: tesselPalette.color_gray_100 },
  text: { fontSize: 12, lineHeight: 16 },
});
