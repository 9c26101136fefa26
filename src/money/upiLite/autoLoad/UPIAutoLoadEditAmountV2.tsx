import { StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselRichTextView } from '@/designsystem/text/RichTextView';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { TypographyVariant } from '@/designsystem/tokens/typography';
import type { AutoLoadAmountPillField, AutoLoadFieldData } from '@/network/wire/form';
import type { RichTextValue } from '@/network/wire/value';
import { WithErrorText } from '@/serverPages/forms/ErrorText';
import type { CustomFieldProps } from '@/serverPages/forms/FieldMapper';
import { useRecordState } from '@/serverPages/forms/useRecordState';
import {
  amountPills,
  pillAmounts,
  reportAmountPress,
  useAmountsReport,
  initialAmounts,
  useMaxLoadAmount,
  withChoice,
  withRecord,
  type AmountName,
  type DrawnPill,
} from './autoLoad';

/**
 * Sets when UPI Lite loads money by itself, and how much. The user picks each amount from pills.
 */
export function UPIAutoLoadEditAmountV2({
  data,
  onChange,
  errors,
}: CustomFieldProps<AutoLoadFieldData<AutoLoadAmountPillField>>) {
  const { autoloadThresholdAmount, autoloadAmount } = data;
  const maxLoadAmount = useMaxLoadAmount();
  const [amounts, setAmounts] = useRecordState(
    data,
    (first) => initialAmounts(pillAmounts, first),
    (old, next, state) => withRecord(pillAmounts, old, next, state, maxLoadAmount),
  );
  const { trigger, load } = amounts;
  // A single amount is sent, too, because the server may already know the other one.
  const isAccepted = trigger !== '' || load !== '';
  useAmountsReport(onChange, data, amounts, isAccepted);

  const choose = (name: AmountName) => (pill: DrawnPill) => {
    setAmounts((state) => withChoice(state, name, pill.amount));
    reportAmountPress('lite_edit_auto_load_amount_pill', pill.value.actualTitle ?? '');
  };

  return (
    <WithErrorText text={errors?.[0]}>
      <AmountPills
        title={autoloadThresholdAmount?.title}
        pills={amountPills(autoloadThresholdAmount?.options, trigger, load, maxLoadAmount)}
        onChoose={choose('trigger')}
      />
      <AmountPills
        title={autoloadAmount?.title}
        pills={amountPills(autoloadAmount?.options, load, trigger, maxLoadAmount)}
        onChoose={choose('load')}
      />
    </WithErrorText>
  );
}

interface AmountPillsProps {
  title?: RichTextValue;
  pills: readonly DrawnPill[];
  onChoose: (pill: DrawnPill) => void;
}

function AmountPills({ title, pills, onChoose }: AmountPillsProps) {
  const button = title?.actionButtons?.[0]?.value;
  const chosen = pills.find(({ isChosen }) => isChosen)?.value.title;
  return (
    <View style={styles.amount}>
      <View style={styles.title}>
        <TesselRichTextView
          richTextValue={title && { ...title, actionButtons: undefined }}
          variant={TypographyVariant.Body1}
          icon={title?.icon}
        />
        {button ? (
          <TesselButton
            value={{ ...button, disabled: false, style: { ...button.style, left: -4 } }}
          />
        ) : null}
      </View>
      {pills.length > 0 ? (
        // Both rows may offer the same amounts. For screen readers, the label tells them apart. It
        // also names the chosen amount, which is otherwise shown by colours only.
        <View
          role="group"
          aria-label={[title?.text, chosen].filter(Boolean).join(', ')}
          style={styles.pills}
        >
          {pills.map((pill, index) => (
            <TesselButton
              key={index}
              value={pill.value}
              isDisabled={pill.isDisabled}
              onClick={() => pill.value.title && onChoose(pill)}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  amount: { gap: 8, marginBottom: tesselDimension.normalizeVertical(24) },
  title: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
