/*
 * Draws a radio mark of a fixed size, without press handling, for a row that is itself the radio
 * button.
 */
import { StyleSheet, View } from 'react-native';
import { tesselPalette } from '../tokens/tesselPalette';

/** The ring of a single choice, with a dot in the chosen one. */
export function RadioMark({ selected = false }: { selected?: boolean }) {
  return (
    <View style={[styles.ring, selected && styles.selected]}>
      {selected ? <View style={styles.dot} /> : null}
    </View>
  );
}

/**
 * A radius of half the side makes the ring a circle. Its borders leave 20 inside, so the centred
 * dot of 10 has 5 around it. `selected` changes only colours, so choosing an option doesn't move
 * the layout.
 */
const styles = StyleSheet.create({
  ring: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 12,
    borderColor: tesselPalette.color_gray_300,
    backgroundColor: tesselPalette.white,
  },
  selected: {
    borderColor: tesselPalette.color_success_500,
    backgroundColor: tesselPalette.color_success_50,
  },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: tesselPalette.color_success_500 },
});
