import { createContext, use, useId, type PropsWithChildren } from 'react';
import { View, type StyleProp, type TextStyle } from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';

const ErrorTextId = createContext<string | undefined>(undefined);

interface Props extends PropsWithChildren {
  /** The error message. An empty text shows nothing. */
  text?: string;
  variant?: TypographyVariant;
  weight?: FontWeight;
  style?: StyleProp<TextStyle>;
}

/** Shows an error message below an input. Screen readers read both together. */
export function WithErrorText({
  text,
  variant = TypographyVariant.Caption,
  weight = FontWeight.Regular,
  style = { color: tesselPalette.color_red_500 },
  children,
}: Props) {
  const id = useId();
  // An input without an error message of its own is described by that of the field around it.
  const outerId = use(ErrorTextId);
  return (
    <ErrorTextId value={text ? id : outerId}>
      {children}
      {text ? (
        <View id={id} aria-live="polite">
          <TextView variant={variant} weight={weight} style={style}>
            {text}
          </TextView>
        </View>
      ) : null}
    </ErrorTextId>
  );
}

/** The props that connect an input with its error message for screen readers. */
export function useErrorProps(isErrored = false): object {
  const id = use(ErrorTextId);
  return isErrored ? { 'aria-invalid': true, 'aria-describedby': id } : {};
}
