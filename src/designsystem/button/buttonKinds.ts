import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { ownEntry } from '@/platform/json';
import { sameText } from '@/platform/text/sameText';
import type { TesselTheme } from '../tokens/theme';
import { TypographyVariant } from '../tokens/typography';

/** The kinds of buttons. Other kinds that the server may send look like a button without a kind. */
export const ButtonViewType = sameText(
  'SOLID',
  'OUTLINE',
  'LINK',
  'SOLID_SECONDARY',
  'SWIPE',
  'SEARCH_BUTTON',
  'REWARD_BALANCE',
  // Opens a menu with the record's `buttons`.
  'EXPANDABLE',
  // Shown only if the app has stored an end time for the record's timer.
  'TIMER_BUTTON',
  // Opens a tooltip.
  'TOOLTIP',
  // Has a tag on its upper edge.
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

/** How one kind of button looks. */
interface ButtonKind {
  /** Used if the record has no size. */
  size: ButtonSize;
  /** The button consists of its label and picture alone, without a border or padding. */
  isBare?: boolean;
  isRound?: boolean;
  /** The button looks like a text field. */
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

/** Returns the look of a kind of button. A kind that isn't in the table looks like a link. */
export function buttonKind(type: string | undefined): ButtonKind {
  return ownEntry<ButtonKind | undefined>(kinds, type ?? '') ?? link;
}

/** The styles that all buttons of the same kind, size and state share. */
interface ButtonLook {
  box: ViewStyle & { paddingVertical: number };
  /** Added to `box` while the button is pressed. */
  pressed: ViewStyle;
  label: TextStyle & { fontSize: number; lineHeight: number };
}

interface LookOptions {
  size: ButtonSize;
  /** The button consists of its label and picture alone. */
  isBare: boolean;
  /** The button looks disabled. */
  isGrey: boolean;
}

/** Together with a line of text and the border, these buttons are 48 and 36 high. */
const sizes = {
  LARGE: { text: TypographyVariant.Body1, paddingVertical: 12, paddingHorizontal: 20, radius: 12 },
  SMALL: { text: TypographyVariant.Body2, paddingVertical: 7, paddingHorizontal: 12, radius: 8 },
} satisfies Record<ButtonSize, unknown>;

const ROUND = 24;

const cachedLooks = new WeakMap<
  ButtonKind,
  { theme: TesselTheme; looks: Map<string, ButtonLook> }
>();

/** Returns the styles of a button. They are cached, since nearly every screen has buttons. */
export function buttonLook(kind: ButtonKind, options: LookOptions, theme: TesselTheme): ButtonLook {
  let cached = cachedLooks.get(kind);
  if (cached?.theme !== theme) {
    cached = { theme, looks: new Map() };
    cachedLooks.set(kind, cached);
  }
  const key = `${options.size} ${options.isBare} ${options.isGrey}`;
  const look = cached.looks.get(key) ?? makeLook(kind, options, theme);
  cached.looks.set(key, look);
  return look;
}

function makeLook(kind: ButtonKind, { size, isBare, isGrey }: LookOptions, theme: TesselTheme) {
  const { text, paddingVertical, paddingHorizontal, radius } = sizes[size];
  const { gray, transparent } = theme.colors;
  const enabled = kind.colorsOf(theme.colors);
  const colors = isGrey
    ? { label: gray[500], fill: enabled.fill && gray[100], border: enabled.border && gray[200] }
    : enabled;
  return StyleSheet.create({
    box: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: kind.isField ? 'flex-start' : 'center',
      gap: 8,
      // Makes a long label wrap.
      maxWidth: '100%',
      paddingVertical: isBare ? 0 : paddingVertical,
      paddingHorizontal: isBare ? 0 : paddingHorizontal,
      borderWidth: isBare ? 0 : 1,
      borderColor: colors.border ?? transparent,
      borderRadius: kind.isRound ? ROUND : radius,
      backgroundColor: colors.fill,
    },
    pressed: enabled.pressedFill ? { backgroundColor: enabled.pressedFill } : { opacity: 0.7 },
    label: {
      ...theme.typography[text].semibold,
      color: colors.label,
      textAlign: 'center',
      flexShrink: 1,
    },
  });
}
