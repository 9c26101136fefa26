import type { TextBoxFieldValue } from '@/network/wire/form';
import { validateAmountInput } from '@/platform/text/amounts';
import { matches } from '@/platform/text/matches';
import { InputTextField, type InputTextFieldProps } from './InputTextField';
import { useFormattedText, type TextFormat } from './useFormattedText';

interface Props
  extends
    Omit<InputTextFieldProps, 'amountCurrencyField'>,
    Pick<TextBoxFieldValue, 'minAmount' | 'maxAmount'> {}

/** An input for an amount. It shows "1,23,456.50" and reports "123456.50". */
export function AmountWithCurrency({ minAmount, maxAmount, ...props }: Props) {
  const { commonProps, componentStyles } = props;
  const format = amountFormat({
    minAmount,
    maxAmount,
    validationRegex: commonProps.validationRegex,
  });
  const { text, change } = useFormattedText(format, props, commonProps.value);
  return (
    <InputTextField
      {...props}
      amountCurrencyField
      // The pattern applies to the amount, not to the shown text with its commas.
      commonProps={{ ...commonProps, value: text, validationRegex: undefined }}
      componentStyles={{ inputStyle: { textAlign: 'left' }, ...componentStyles }}
      onChange={change}
    />
  );
}

type AmountLimits = Pick<TextBoxFieldValue, 'minAmount' | 'maxAmount' | 'validationRegex'>;

export function amountFormat({ minAmount, maxAmount, validationRegex }: AmountLimits): TextFormat {
  const isAllowed = (value: string) =>
    value === '' ||
    (Number(value) <= (Number(maxAmount) || Infinity) && matches(value, validationRegex));
  return {
    show: (value) => validateAmountInput(value, 2)?.amount ?? value,
    read(typed, former) {
      const value = validateAmountInput(typed, 2, 0, minAmount === 1)?.amount.replaceAll(',', '');
      // The server may have lowered the limit below the typed amount. The user can still delete
      // digits until the amount is allowed again.
      const isMended = !isAllowed(former) && value !== undefined && value.length <= former.length;
      return value === undefined || isAllowed(value) || isMended ? value : undefined;
    },
  };
}
