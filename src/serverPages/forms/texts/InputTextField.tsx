import { useEffect, useRef, useState, type ComponentRef } from 'react';
import {
  DeviceEventEmitter,
  StyleSheet,
  Text,
  View,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { tesselTypoGraphy, TypographyVariant } from '@/designsystem/tokens/typography';
import { TextBoxInputType } from '@/network/wire/form';
import { ownEntry, textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { CURRENCIES, type CurrencyType } from '@/platform/text/amounts';
import { matches } from '@/platform/text/matches';
import { useFieldData } from '../FormsContext';
import { BareInput } from './BareInput';
import { getKeyBoardType, type CommonProps } from './commonProps';
import { InputAction } from './InputAction';
import { withinLimit, InputUtils, withoutBlanks } from './InputUtils';

export interface InputTextFieldProps {
  commonProps: CommonProps;
  /** The name of the form field whose value is shown. Without it, `commonProps.value` is shown. */
  fieldName?: string;
  /** "FLAT" draws a line below the text, "OUTLINED" a thick frame, everything else a thin frame. */
  viewType?: string;
  isErrored?: boolean;
  /** React Native styles, not those of the server. */
  componentStyles?: InputStyles;
  onChange?: (text: string, isTyped: boolean) => void;
  onFocus?: () => void;
  onBlur?: () => void;
  hideFocusedBorder?: boolean;
  /** The currency whose symbol is shown before the text. */
  currencyType?: CurrencyType;
  /** Shows `commonProps.value` even inside a form, which holds the amount without its commas. */
  amountCurrencyField?: boolean;
}

export interface InputStyles {
  /** The whole view, with the label. */
  outerContainerStyle?: StyleProp<ViewStyle>;
  /** The row with the input. */
  containerStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
}

/** A text input. While it is empty, its label is shown inside, like a placeholder. */
export function InputTextField({
  commonProps,
  fieldName,
  viewType,
  isErrored = false,
  componentStyles,
  onChange,
  onFocus,
  onBlur,
  hideFocusedBorder = false,
  currencyType,
  amountCurrencyField = false,
}: InputTextFieldProps) {
  const { name, label = '', placeholder = '', readOnly = false, subText } = commonProps;
  const data = useFieldData(amountCurrencyField ? undefined : fieldName, commonProps.value);
  const text = textOf(data);
  const [isFocused, setFocused] = useState(false);
  const row = useAnnouncedPosition(isFocused);

  const isRaised = isFocused || text !== '';
  const labelText = isRaised || placeholder ? label : '';
  const placeholderText = isRaised ? '' : placeholder || label;
  const look = [viewType, commonProps.viewType];
  const isFlat = look.includes('FLAT');
  const textStyle = [styles.text, componentStyles?.inputStyle, isFlat && styles.largeText];
  const currency = labelText && ownEntry(CURRENCIES, currencyType ?? '');

  const isNumber = numberTypes.has(commonProps.inputType);
  function change(typed: string) {
    const entered =
      isNumber && !amountCurrencyField
        ? withinLimit(withoutBlanks(typed), text, commonProps.maxLength)
        : typed;
    if (entered === undefined) {
      return;
    }
    const changed = InputUtils.autoCapitalize(entered, commonProps.autoCapitalize);
    const isAllowed = (value: string) => matches(value, commonProps.validationRegex);
    // The server may have changed the pattern so that the typed text no longer matches. The user
    // can still delete letters until it does.
    const isMended = !isAllowed(text) && changed.length <= text.length;
    if (changed === '' || isAllowed(changed) || isMended) {
      onChange?.(changed, true);
    }
  }

  return (
    <View style={[styles.field, componentStyles?.outerContainerStyle]}>
      {label ? (
        <View style={styles.label}>
          <TextView variant={TypographyVariant.Body2}>{labelText}</TextView>
        </View>
      ) : null}
      <View
        ref={row}
        collapsable={false}
        style={[
          isFlat ? styles.rule : styles.box,
          !isFlat && look.includes('OUTLINED') && styles.thickBox,
          componentStyles?.containerStyle,
          frameColor(isFlat, isErrored, isFocused && !hideFocusedBorder),
        ]}
      >
        {currency ? (
          <Text allowFontScaling={false} style={[textStyle, styles.currency]}>
            {currency}
          </Text>
        ) : null}
        <BareInput
          isErrored={isErrored}
          id={name}
          aria-label={label || placeholder || undefined}
          style={[textStyle, styles.input]}
          cursorColor={tesselPalette.color_secondary_500}
          selectionColor="#DBE1FF"
          autoCapitalize={commonProps.autoCapitalize}
          multiline={commonProps.multiline}
          editable={!readOnly}
          // A browser selects the text a moment after the focus. In an empty input, that would
          // select the first letter that the user types.
          selectTextOnFocus={!readOnly && text !== ''}
          autoFocus={commonProps.autoFocus}
          placeholder={placeholderText}
          placeholderTextColor={commonProps.placeholderTextColor ?? tesselPalette.color_gray_300}
          value={text}
          secureTextEntry={commonProps.secureTextEntry}
          contextMenuHidden={commonProps.secureTextEntry}
          maxLength={isNumber ? undefined : commonProps.maxLength}
          keyboardType={getKeyBoardType(commonProps.inputType)}
          onChangeText={change}
          onFocus={() => {
            setFocused(true);
            onFocus?.();
          }}
          onBlur={() => {
            setFocused(false);
            onBlur?.();
          }}
        />
        <InputAction commonProps={commonProps} />
      </View>
      {subText && !isErrored ? (
        <TextView variant={TypographyVariant.Body2}>{subText}</TextView>
      ) : null}
    </View>
  );
}

const numberTypes = new Set<string | undefined>([
  TextBoxInputType.NUMBER_PAD,
  TextBoxInputType.DECIMAL_PAD,
  TextBoxInputType.NUMERIC,
  TextBoxInputType.CURRENCY,
]);

function frameColor(isFlat: boolean, isErrored: boolean, isActive: boolean): ViewStyle {
  if (isFlat) {
    return { borderColor: isErrored ? tesselPalette.color_red_500 : tesselPalette.color_gray_300 };
  }
  const normalColor = isActive ? tesselPalette.color_secondary_500 : tesselPalette.color_gray_300;
  return { borderColor: isErrored ? tesselPalette.color_error_300 : normalColor };
}

const POSITION_EVENT = 'ScrollIntoView';

/**
 * Tells a scrolling container where the row is, when it is first shown and whenever it gets or
 * loses the focus.
 */
function useAnnouncedPosition(isFocused: boolean) {
  const row = useRef<ComponentRef<typeof View>>(null);
  useEffect(() => {
    // After this delay, the keyboard has moved the page.
    const timer = setTimeout(() => {
      if (DeviceEventEmitter.listenerCount(POSITION_EVENT) > 0) {
        row.current?.measureInWindow((x, y, width, height) =>
          DeviceEventEmitter.emit(POSITION_EVENT, {
            message: 'Hello from emitter!',
            element: row.current,
            layout: { x, y, width, height },
          }),
        );
      }
    }, 100);
    return () => clearTimeout(timer);
  }, [isFocused]);
  return row;
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;
const { regular, bold } = tesselTypoGraphy.body2;

const styles = StyleSheet.create({
  field: { gap: normalizeVertical(8) },
  // The label's line stays free while the label is shown inside the input.
  label: { minHeight: regular.lineHeight },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: normalizeHorizontal(5),
    paddingHorizontal: normalizeHorizontal(14),
    backgroundColor: tesselPalette.color_gray_50,
  },
  thickBox: { borderWidth: 2 },
  rule: { flexDirection: 'row', alignItems: 'center', gap: 4, borderBottomWidth: 2 },
  text: {
    fontFamily: regular.fontFamily,
    fontWeight: regular.fontWeight,
    fontSize: normalizeHorizontal(18),
    textAlign: 'left',
    color: tesselPalette.color_gray_600,
    paddingVertical: normalizeVertical(14),
  },
  largeText: {
    fontFamily: bold.fontFamily,
    fontWeight: isIOS ? '700' : bold.fontWeight,
    fontSize: normalizeHorizontal(32),
    lineHeight: 40,
    color: '#1D2939',
    paddingVertical: normalizeVertical(8),
  },
  // The symbol appears with the focus, and without padding it doesn't change the row's height.
  currency: { paddingVertical: 0 },
  // Without `minWidth`, a long text would widen the input instead of scrolling inside it.
  input: { flex: 1, minWidth: 0 },
});
