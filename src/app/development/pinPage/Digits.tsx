/*
 * Draws one PIN field from a count of digits and a few flags, and keeps no state. The parent owns
 * the entry and passes the real input as children, which come after the boxes and so lie on top of
 * them.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { tesselPalette } from '@/designsystem/tokens/colors';
import type { PinField } from '@/native/simulated/npci/pinPage';

interface Props extends PropsWithChildren {
  field: PinField;
  /**
   * With a length of 4 and 2 entered, boxes 0 and 1 have dots and box 2 is marked as next if the
   * field is active. With 4 entered, no box is next.
   */
  entered?: number;
  isActive: boolean;
  /** The PIN must be entered again, because the repeated one was different. */
  isRefused: boolean;
}

/**
 * Draws a box for each digit of a PIN, with a dot if the digit was entered. The input field lies
 * over the boxes.
 */
export function Digits({ field, entered = 0, isActive, isRefused, children }: Props) {
  const { label, length } = field;
  // The refusal takes the place of the label and is announced, whereas the label is hidden from
  // screen readers, because the input has its own. Six digits get at most 6 × 52 = 312 of width;
  // less the five gaps of 8, a box is about 45 wide.
  return (
    <View style={styles.field}>
      {isRefused ? (
        <Text allowFontScaling={false} aria-live="polite" style={[styles.label, styles.refusal]}>
          The PINs differ. Try again
        </Text>
      ) : (
        <Text aria-hidden allowFontScaling={false} style={styles.label}>
          {label}
        </Text>
      )}
      <View style={[styles.boxes, { maxWidth: length * 52 }]}>
        {Array.from({ length }, (_, position) => (
          <View
            key={position}
            style={[
              styles.box,
              position < entered && styles.filled,
              isActive && position === entered && styles.next,
              isRefused && styles.refused,
            ]}
          >
            {position < entered && <View style={styles.dot} />}
          </View>
        ))}
        {children}
      </View>
    </View>
  );
}

const navy = tesselPalette.color_secondary_900;

/**
 * Later styles win in the array of a box, so the border of `refused` replaces that of `next`.
 */
const styles = StyleSheet.create({
  field: { alignItems: 'center', gap: 8, paddingVertical: 8 },
  label: { fontSize: 14, lineHeight: 20, fontWeight: '500', color: tesselPalette.color_gray_700 },
  refusal: { color: tesselPalette.color_error_600 },
  boxes: { flexDirection: 'row', width: '100%', gap: 8 },
  box: {
    flex: 1,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 10,
    borderColor: tesselPalette.color_gray_300,
  },
  filled: { borderColor: tesselPalette.color_gray_400 },
  next: { borderColor: navy, backgroundColor: tesselPalette.color_secondary_25 },
  refused: { borderColor: tesselPalette.color_error_500 },
  dot: { width: 12, height: 12, borderRadius: 6, backgroundColor: navy },
});
