/*
 * Turns a kind of button, a size, a state and a theme into React Native styles, and keeps the
 * result for the next button that asks. A call looks up the kind's entry first and the look by its
 * name second; new styles are made only if one of them is missing or the theme has changed.
 * Callers with the same kind object and an equal choice share one look, so none of them may change
 * it.
 */
import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import type { TesselTheme } from '../theme/TesselTheme';
import { TypographyVariant } from '../tokens/TypographyVariant';
import type { ButtonKind } from './buttonKinds';
import type { ButtonSize } from './ButtonSize';

/** What buttons of one kind, size and state share. */
export interface ButtonLook {
  box: ViewStyle & { paddingVertical: number };
  /** Laid over the box while a finger is on it. */
  pressed: ViewStyle;
  label: TextStyle & { fontSize: number; lineHeight: number };
}

interface Choice {
  size: ButtonSize;
  /** Nothing but the label and the picture. */
  isBare: boolean;
  /** As while disabled. */
  isGrey: boolean;
}

/** With their text's line and the border, 48 and 36 high. */
const sizes = {
  LARGE: { text: TypographyVariant.Body1, paddingVertical: 12, paddingHorizontal: 20, radius: 12 },
  SMALL: { text: TypographyVariant.Body2, paddingVertical: 7, paddingHorizontal: 12, radius: 8 },
} satisfies Record<ButtonSize, unknown>;

const ROUND = 24;

const looksOfKind = new WeakMap<
  ButtonKind,
  { theme: TesselTheme; looks: Map<string, ButtonLook> }
>();

/** Made once each: buttons are on nearly every screen. */
export function buttonLook(kind: ButtonKind, choice: Choice, theme: TesselTheme): ButtonLook {
  let made = looksOfKind.get(kind);
  // Also true for a kind without an entry. Themes are compared by identity, so another theme
  // object drops all the kind's looks, even if its colours are equal.
  if (made?.theme !== theme) {
    made = { theme, looks: new Map() };
    looksOfKind.set(kind, made);
  }
  const name = `${choice.size} ${choice.isBare} ${choice.isGrey}`;
  const look = made.looks.get(name) ?? makeLook(kind, choice, theme);
  made.looks.set(name, look);
  return look;
}

function makeLook(kind: ButtonKind, { size, isBare, isGrey }: Choice, theme: TesselTheme) {
  const { text, paddingVertical, paddingHorizontal, radius } = sizes[size];
  const { gray, transparent } = theme.colors;
  const own = kind.colorsOf(theme.colors);
  // Fill and border turn grey only where the kind has them, so a greyed link gets a grey label but
  // no box.
  const colors = isGrey
    ? { label: gray[500], fill: own.fill && gray[100], border: own.border && gray[200] }
    : own;
  // Without a border colour the border is transparent but still 1 wide, so the height doesn't
  // depend on it: 2 × 12 + 2 × 1 + a line of 22 = 48.
  return StyleSheet.create({
    box: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: kind.isField ? 'flex-start' : 'center',
      gap: 8,
      paddingVertical: isBare ? 0 : paddingVertical,
      paddingHorizontal: isBare ? 0 : paddingHorizontal,
      borderWidth: isBare ? 0 : 1,
      borderColor: colors.border ?? transparent,
      borderRadius: kind.isRound ? ROUND : radius,
      backgroundColor: colors.fill,
    },
    pressed: own.pressedFill ? { backgroundColor: own.pressedFill } : { opacity: 0.7 },
    label: {
      ...theme.typography[text].semibold,
      color: colors.label,
      textAlign: 'center',
      flexShrink: 1,
    },
  });
}
