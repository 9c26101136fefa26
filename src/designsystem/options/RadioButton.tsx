/*
 * Draws radio buttons and the marks of radio buttons and checkboxes. The full radio button puts
 * its mark and label into a `ChoiceArea`, which handles presses and tells screen readers the
 * state. The marks have no press handling, so other views can place them inside areas of their
 * own.
 */
import { StyleSheet, View } from 'react-native';
import { sameText } from '@/platform/text/sameText';
import { CheckboxGreen, LightGreenCheckbox } from '../icons/Icon';
import { TextView } from '../text/TextView';
import { tesselPalette } from '../tokens/colors';
import { tesselDimension } from '../tokens/sizes';
import { ChoiceArea } from './ChoiceArea';

/** How a chosen radio button looks. RICH is a ring with a dot. The default is a tick. */
export const RadioButtonType = sameText('RICH');
/**
 * The type shares its name with the constant, so one import serves for both the value and the
 * type.
 */
export type RadioButtonType = keyof typeof RadioButtonType;

interface RadioMarkProps {
  selected?: boolean;
  width?: number;
  height?: number;
  radioButtonType?: RadioButtonType;
}

interface Props extends RadioMarkProps {
  id: string;
  optionLabel?: string;
  disabled?: boolean;
  /**
   * Called at each press, also when the button is chosen already. The caller decides what that
   * means, since no state is kept here.
   */
  onToggle: (id: string) => void;
}

export function RadioButton({ id, optionLabel, disabled, onToggle, ...mark }: Props) {
  // `hitSlop` lets the area react to touches up to 20 outside its bounds, as the circle alone is a
  // small target.
  return (
    <ChoiceArea
      role="radio"
      isChecked={mark.selected}
      disabled={disabled}
      hitSlop={20}
      onPress={() => onToggle(id)}
      style={styles.row}
    >
      <RadioMark {...mark} />
      {optionLabel ? <TextView style={styles.label}>{optionLabel}</TextView> : null}
    </ChoiceArea>
  );
}

/** Only the circle of a radio button, for views that handle presses themselves. */
export function RadioMark({
  selected = false,
  width = side,
  height = side,
  radioButtonType,
}: RadioMarkProps) {
  const isRich = radioButtonType === RadioButtonType.RICH;
  // An unchosen button has the same empty ring for both types. A chosen RICH one gets the green
  // ring, while the default gets none, because its tick icon stands alone.
  const look = selected ? isRich && styles.richChosen : styles.empty;
  return (
    <View style={[styles.circle, { width, height }, look]}>
      {selected ? isRich ? <View style={styles.dot} /> : <CheckboxGreen width={side} /> : null}
    </View>
  );
}

/** Only the box of a checkbox, for views that handle presses themselves. */
export function TickBox({ checked = false, size = boxSide }: { checked?: boolean; size?: number }) {
  // The icon is wider than the box to make up for its margin. With a size of 24 it is 32 wide, and
  // without the margin of 8 it fills 24 again.
  return (
    <View style={[styles.box, { width: size, height: size }, !checked && styles.emptyBox]}>
      {checked ? <LightGreenCheckbox width={size * iconScale} /> : null}
    </View>
  );
}

/**
 * These constants can stand below the components that use them as defaults, because the defaults
 * are read only when a component renders.
 */
const side = tesselDimension.normalizeHorizontal(24);
const boxSide = tesselDimension.normalizeHorizontal(16);
/** A quarter of the icon's width is an empty margin around its box. */
const iconScale = 4 / 3;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  label: { flexShrink: 1, marginStart: 8 },
  circle: { alignItems: 'center', justifyContent: 'center' },
  empty: {
    borderWidth: 2,
    borderRadius: 40,
    borderColor: tesselPalette.color_gray_300,
    backgroundColor: tesselPalette.white,
  },
  richChosen: {
    borderWidth: 2,
    borderRadius: 40,
    borderColor: tesselPalette.color_success_500,
    backgroundColor: tesselPalette.color_success_50,
  },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: tesselPalette.color_success_500 },
  box: { alignItems: 'center', justifyContent: 'center' },
  emptyBox: {
    borderWidth: 1,
    borderRadius: 4,
    borderColor: tesselPalette.color_gray_300,
    backgroundColor: tesselPalette.white,
  },
});
