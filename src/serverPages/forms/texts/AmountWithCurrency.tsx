import type { TextBoxFieldValue } from '@/network/wire/form';
import { mayNotBeTyped, validateAmountInput } from '@/platform/text/amounts';
import { useTypedAmount } from '@/platform/ui/useTypedAmount';
import { InputTextField, type InputTextFieldProps } from './InputTextField';
import { useFormattedText, type TextFormat } from './useFormattedText';

interface Props
  extends Omit<InputTextFieldProps, 'amountCurrencyField'>, Pick<TextBoxFieldValue, 'maxAmount'> {}

/** An input for an amount. It shows "1,23,456.50" and reports "123456.50". */
export function AmountWithCurrency({ maxAmount, ...props }: Props) {
  const { commonProps, componentStyles } = props;
  const format = amountFormat({ maxAmount, validationRegex: commonProps.validationRegex });
  const { text, change } = useFormattedText(format, props, commonProps.value);
  const type = useTypedAmount(text, (amount) => change(amount));
  return (
    <InputTextField
      {...props}
      amountCurrencyField
      // The pattern applies to the amount, not to the shown text with its commas.
      commonProps={{ ...commonProps, value: text, validationRegex: undefined }}
      componentStyles={{ inputStyle: { textAlign: 'left' }, ...componentStyles }}
      onChange={type}
    />
  );
}

type AmountLimits = Pick<TextBoxFieldValue, 'maxAmount' | 'validationRegex'>;

export function amountFormat({ maxAmount, validationRegex }: AmountLimits): TextFormat {
  const isAllowed = (value: string) =>
    value === '' ||
    (Number(value) <= (Number(maxAmount) || Infinity) && !mayNotBeTyped(value, validationRegex));
  return {
    show: (value) => validateAmountInput(value, 2)?.amount ?? value,
    read(typed, former) {
      const value = validateAmountInput(typed, 2)?.amount.replaceAll(',', '');
      // The server may have lowered the limit below the typed amount. The user can still delete
      // digits until the amount is allowed again.
      const isMended = !isAllowed(former) && value !== undefined && value.length <= former.length;
      return value === undefined || isAllowed(value) || isMended ? value : undefined;
    },
  };
}
