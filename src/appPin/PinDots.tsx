import { StyleSheet, View } from 'react-native';
import { tesselColors } from '@/designsystem/tokens/tesselColors';
import { tesselPalette } from '@/designsystem/tokens/tesselPalette';

interface Props {
  length: number;
  entered: number;
  hasError: boolean;
}

/** One dot for each digit: typed, next or still to come. */
export function PinDots({ length, entered, hasError }: Props) {
  const isRefused = hasError && entered === length;
  return (
    <View style={styles.row}>
      {Array.from({ length }, (_, position) => (
        <View
          key={position}
          style={[
            styles.dot,
            position < entered && styles.entered,
            position === entered && styles.next,
            isRefused && styles.refused,
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 24, paddingVertical: 16 },
  dot: {
    width: 16,
    height: 16,
    borderRadius: 8,
    borderWidth: 2,
    borderColor: tesselPalette.color_gray_300,
  },
  entered: {
    backgroundColor: tesselPalette.color_secondary_500,
    borderColor: tesselPalette.color_secondary_500,
  },
  next: { borderColor: tesselPalette.color_secondary_500 },
  refused: {
    backgroundColor: tesselColors.error[500],
    borderColor: tesselColors.error[500],
  },
});
