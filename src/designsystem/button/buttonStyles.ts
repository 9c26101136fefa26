import type { TextStyle, ViewStyle } from 'react-native';
import type { ButtonValue } from '@/network/wire/value';
import { ownEntry } from '@/platform/json';
import { number } from '../styles/styleReaders';
import { drawableStyle } from '../styles/toViewStyle';
import type { TesselTheme } from '../tokens/theme';
import { FontWeight, TypographyVariant } from '../tokens/typography';
import { buttonKind, buttonLook, ButtonSize } from './buttonKinds';

/** A button's record as it is drawn: its style is converted already, or was never to be. */
export type DrawnButtonValue = Omit<ButtonValue, 'style'> & {
  style?: ButtonValue['style'] | ViewStyle;
};

interface ButtonStyles {
  box: (ViewStyle | undefined)[];
  /** Laid over the box while a finger is on it. */
  pressed: ViewStyle;
  label: (TextStyle | undefined)[];
  /** How far the button reacts beyond its edge. */
  hitSlop: number;
}

const LEAST_TOUCH_HEIGHT = 44;
const faded = { opacity: 0.7 };

/** Servers name a weight by word or by number. */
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
 * The look of the button's kind with what its record says laid over it. Sizes in the record are
 * taken as they are: who builds the record scales them.
 */
export function buttonStyles(
  value: DrawnButtonValue,
  isDisabled: boolean,
  theme: TesselTheme,
): ButtonStyles {
  const style = value.style && drawableStyle(value.style);
  // A button whose style brings its own background keeps its colours while it is disabled.
  const isGrey = isDisabled && !style?.backgroundColor;
  const kind = buttonKind(value.buttonViewType);
  const size = ownEntry(ButtonSize, value.buttonSize ?? '') ?? kind.size;
  const isBare = kind.isBare === true && !value.buttonColor && !style?.backgroundColor;
  const look = buttonLook(kind, { size, isBare, isGrey }, theme);
  const hasLabel = Boolean(value.title || value.disabledTitle);

  const box = given<ViewStyle>({
    backgroundColor: isGrey ? undefined : value.buttonColor,
    borderRadius: number(value.borderRadius),
    // A picture alone stands in a square.
    paddingHorizontal: hasLabel ? undefined : look.box.paddingVertical,
  });
  const fontSize = number(value.buttonTextSize);
  const lineHeight =
    number(value.buttonTextLineHeight) ??
    (fontSize && Math.max(look.label.lineHeight, Math.round(fontSize * 1.4)));
  const label = given<TextStyle>({
    color: isGrey ? undefined : value.buttonTextColor,
    fontSize,
    lineHeight,
    ...face(value.buttonTextWeight, theme),
  });

  const labelHeight = hasLabel ? (lineHeight ?? look.label.lineHeight) : 0;
  const contentHeight = Math.max(labelHeight, number(value.image?.height) ?? 0);
  const height = number(style?.height) ?? contentHeight + 2 * look.box.paddingVertical;
  return {
    box: [look.box, box, style],
    pressed: value.buttonColor || style?.backgroundColor ? faded : look.pressed,
    label: [look.label, label],
    hitSlop: Math.max(0, Math.ceil((LEAST_TOUCH_HEIGHT - height) / 2)),
  };
}

function face(weight: string | undefined, theme: TesselTheme): TextStyle | undefined {
  const known = ownEntry(weights, String(weight));
  if (!known) {
    return undefined;
  }
  const { fontFamily, fontWeight } = theme.typography[TypographyVariant.Body1][known];
  return { fontFamily, fontWeight };
}

/** Without the keys that have no value, which would take away what lies below them. */
function given<Style extends object>(style: Style): Style | undefined {
  const entries = Object.entries(style).filter(([, value]) => value != null);
  return entries.length > 0 ? (Object.fromEntries(entries) as Style) : undefined;
}
