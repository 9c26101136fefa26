import { validateAmountInput } from '@/platform/text/amounts';
import { useTypedAmount } from '@/platform/ui/useTypedAmount';
import { InputTextField, type InputTextFieldProps } from './InputTextField';
import { useFormattedText, type TextFormat } from './useFormattedText';

/** An input for an amount. It shows "1,23,456.50" and reports "123456.50". */
export function AmountWithCurrency(props: Omit<InputTextFieldProps, 'amountCurrencyField'>) {
  const { commonProps, componentStyles } = props;
  const { text, change } = useFormattedText(amountFormat, props, commonProps.value);
  const type = useTypedAmount(text, (amount) => change(amount));
  return (
    <InputTextField
      {...props}
      amountCurrencyField
      // The form shows an error if the amount breaks a limit. If the input refused the last key of
      // 150000, the user would pay 15000.
      commonProps={{
        ...commonProps,
        value: text,
        validationRegex: undefined,
        maxLength: undefined,
      }}
      componentStyles={{ inputStyle: { textAlign: 'left' }, ...componentStyles }}
      onChange={type}
    />
  );
}

export const amountFormat: TextFormat = {
  read: (typed) => validateAmountInput(typed, 2)?.amount.replaceAll(',', ''),
  show: (value) => validateAmountInput(value, 2)?.amount ?? value,
};
