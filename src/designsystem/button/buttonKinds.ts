import { ownEntry } from '@/platform/json/ownEntry';
import type { TesselTheme } from '../theme/TesselTheme';
import { ButtonSize } from './ButtonSize';
import type { ButtonViewType } from './ButtonViewType';

export interface ButtonColors {
  label: string;
  fill?: string;
  pressedFill?: string;
  border?: string;
}

export interface ButtonKind {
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
