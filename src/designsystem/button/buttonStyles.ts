import type { TextStyle, ViewStyle } from 'react-native';
import type { ButtonValue } from '@/network/wire/value';
import { ownEntry } from '@/platform/json';
import { number } from '../styles/styleReaders';
import { drawableStyle } from '../styles/toViewStyle';
import type { TesselTheme } from '../tokens/theme';
import { FontWeight, TypographyVariant } from '../tokens/typography';
import { buttonKind, buttonLook, ButtonSize } from './buttonKinds';

/** A button's record, whose style may have been converted for the phone already. */
export type DrawnButtonValue = Omit<ButtonValue, 'style'> & {
  style?: ButtonValue['style'] | ViewStyle;
};

interface ButtonStyles {
  box: (ViewStyle | undefined)[];
  /** Added to `box` while the button is pressed. */
  pressed: ViewStyle;
  label: (TextStyle | undefined)[];
  /** How far beyond its edge the button can be touched. */
  hitSlop: number;
}

const MIN_TOUCH_HEIGHT = 44;
const faded = { opacity: 0.7 };

/** The server sends a font weight as a word or as a number. */
const weights: Readonly<Record<string, FontWeight>> = {
  normal: FontWeight.Regular,
  400: FontWeight.Regular,
  medium: FontWeight.Medium,
  500: FontWeight.Medium,
  semibold: FontWeight.Semi,
  600: FontWeight.Semi,
  bold: FontWeight.Bold,
  700: FontWeight.Bold,
};

/**
 * Combines the styles of the button's kind with those of its record, which take precedence. Sizes
 * in the record are not scaled to the window here: whoever builds the record has to do that.
 */
export function buttonStyles(
  value: DrawnButtonValue,
  isDisabled: boolean,
  theme: TesselTheme,
): ButtonStyles {
  const style = value.style && drawableStyle(value.style);
  // A button whose style has a background colour keeps all its colours while it is disabled.
  const isGrey = isDisabled && !style?.backgroundColor;
  const kind = buttonKind(value.buttonViewType);
  const size = ownEntry(ButtonSize, value.buttonSize ?? '') ?? kind.size;
  const isBare = kind.isBare === true && !value.buttonColor && !style?.backgroundColor;
  const look = buttonLook(kind, { size, isBare, isGrey }, theme);
  const hasLabel = Boolean(value.title || value.disabledTitle);

  const box = withoutEmpty<ViewStyle>({
    backgroundColor: isGrey ? undefined : value.buttonColor,
    borderRadius: number(value.borderRadius),
    // A button with a picture but no label is square.
    paddingHorizontal: hasLabel ? undefined : look.box.paddingVertical,
  });
  const fontSize = number(value.buttonTextSize);
  const lineHeight =
    number(value.buttonTextLineHeight) ??
    (fontSize && Math.max(look.label.lineHeight, Math.round(fontSize * 1.4)));
  const label = withoutEmpty<TextStyle>({
    color: isGrey ? undefined : value.buttonTextColor,
    fontSize,
    lineHeight,
    ...fontStyle(value.buttonTextWeight, theme),
  });

  const labelHeight = hasLabel ? (lineHeight ?? look.label.lineHeight) : 0;
  const contentHeight = Math.max(labelHeight, number(value.image?.height) ?? 0);
  const height = number(style?.height) ?? contentHeight + 2 * look.box.paddingVertical;
  return {
    box: [look.box, box, style],
    pressed: value.buttonColor || style?.backgroundColor ? faded : look.pressed,
    label: [look.label, label],
    hitSlop: Math.max(0, Math.ceil((MIN_TOUCH_HEIGHT - height) / 2)),
  };
}

function fontStyle(weight: string | undefined, theme: TesselTheme): TextStyle | undefined {
  const known = ownEntry(weights, String(weight));
  if (!known) {
    return undefined;
  }
  const { fontFamily, fontWeight } = theme.typography[TypographyVariant.Body1][known];
  return { fontFamily, fontWeight };
}

/** Leaves out keys without a value, which would remove the values of the styles before this one. */
function withoutEmpty<Style extends object>(style: Style): Style | undefined {
  const entries = Object.entries(style).filter(([, value]) => value != null);
  return entries.length > 0 ? (Object.fromEntries(entries) as Style) : undefined;
}
