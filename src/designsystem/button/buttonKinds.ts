import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { ownEntry } from '@/platform/json';
import { sameText } from '@/platform/text/sameText';
import type { TesselTheme } from '../tokens/theme';
import { TypographyVariant } from '../tokens/typography';

/** The kinds of button. A server may name others, which are drawn like a button without a kind. */
export const ButtonViewType = sameText(
  'SOLID',
  'OUTLINE',
  'LINK',
  'SOLID_SECONDARY',
  'SWIPE',
  'SEARCH_BUTTON',
  'REWARD_BALANCE',
  // Opens the menu of the record's `buttons`.
  'EXPANDABLE',
  // Shown only while the timer that it names runs.
  'TIMER_BUTTON',
  // Shows a text about itself.
  'TOOLTIP',
  // Carries a tag on its upper edge.
  'WITH_TAG',
);
export type ButtonViewType = keyof typeof ButtonViewType;

export const ButtonSize = sameText('LARGE', 'SMALL');
export type ButtonSize = keyof typeof ButtonSize;

interface ButtonColors {
  label: string;
  fill?: string;
  pressedFill?: string;
  border?: string;
}

interface ButtonKind {
  /** Where the record names no size. */
  size: ButtonSize;
  /** Nothing but the label and the picture. */
  isBare?: boolean;
  isRound?: boolean;
  /** Looks like a field to type in. */
  isField?: boolean;
  colorsOf: (colors: TesselTheme['colors']) => ButtonColors;
}

const solid: ButtonKind = {
  size: ButtonSize.LARGE,
  colorsOf: ({ secondary, secondary_shades, white }) => ({
    label: white,
    fill: secondary,
    pressedFill: secondary_shades[600],
  }),
};

const link: ButtonKind = {
  size: ButtonSize.SMALL,
  isBare: true,
  colorsOf: ({ secondary }) => ({ label: secondary }),
};

const kinds: Partial<Record<ButtonViewType, ButtonKind>> = {
  SOLID: solid,
  OUTLINE: {
    size: ButtonSize.LARGE,
    colorsOf: ({ gray, white }) => ({
      label: gray[700],
      fill: white,
      pressedFill: gray[100],
      border: gray[300],
    }),
  },
  LINK: link,
  SOLID_SECONDARY: {
    size: ButtonSize.LARGE,
    colorsOf: ({ secondary, secondary_shades }) => ({
      label: secondary,
      fill: secondary_shades[50],
      pressedFill: secondary_shades[100],
    }),
  },
  SWIPE: { ...solid, isRound: true },
  SEARCH_BUTTON: {
    size: ButtonSize.LARGE,
    isField: true,
    colorsOf: ({ gray, white }) => ({
      label: gray[500],
      fill: white,
      pressedFill: gray[50],
      border: gray[300],
    }),
  },
  REWARD_BALANCE: {
    size: ButtonSize.SMALL,
    isRound: true,
    colorsOf: ({ gray, primary_shades }) => ({
      label: gray[800],
      fill: primary_shades[100],
      pressedFill: primary_shades[200],
    }),
  },
  WITH_TAG: solid,
};

/** What a kind of button looks like. One without a kind is a link, as are those that open things. */
export function buttonKind(type: string | undefined): ButtonKind {
  return ownEntry<ButtonKind | undefined>(kinds, type ?? '') ?? link;
}

/** What buttons of one kind, size and state share. */
interface ButtonLook {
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
  const colors = isGrey
    ? { label: gray[500], fill: own.fill && gray[100], border: own.border && gray[200] }
    : own;
  return StyleSheet.create({
    box: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: kind.isField ? 'flex-start' : 'center',
      gap: 8,
      // So that a long label wraps.
      maxWidth: '100%',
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
