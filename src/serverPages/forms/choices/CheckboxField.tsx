/*
 * Draws a checkbox with a label and, beside it, texts that run actions of their own. The field
 * component works out the current tick from the form's value or from its own state, hands it down,
 * and reports the opposite value when the user toggles. The checkbox below it keeps no state: it
 * draws what it is given and calls back with its id, so other views can reuse it. The texts appear
 * either in the checkbox's own row or, through a small wrapper, in a centred row elsewhere.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { ChoiceArea } from '@/designsystem/options/ChoiceArea';
import { TickBox } from '@/designsystem/options/RadioButton';
import { RichTextView } from '@/designsystem/text/RichTextView';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { CheckboxFieldValue } from '@/network/wire/form';
import type { RenderableComponent, RichTextValue } from '@/network/wire/value';
import { listOf } from '@/platform/json';
import { useErrorProps } from '../ErrorText';
import type { FieldViewProps } from '../FieldMapper';
import { useFieldData } from '../FormsContext';

type CheckboxFieldProps = Omit<FieldViewProps<CheckboxFieldValue>, 'onError'>;

/** A checkbox. Outside of a form, it shows the record's default until the user ticks it. */
export function CheckboxField({ field, onChange, onClick, isErrored }: CheckboxFieldProps) {
  // The empty fallback for `name` only feeds the checkbox's id. The lookup of the form's value
  // uses `field.name` as it came.
  const { name = '', defaultValue = false, actionText, disabled } = field;
  // This stays undefined until the first tap, so the record's default keeps showing through. Once
  // set, even `false` wins, because `??` skips only null and undefined: with a default of true,
  // one tap gives `false ?? true`, which is false.
  const [ownTick, setOwnTick] = useState<boolean>();
  // The comparison with `true` makes a missing value, or one of another type, count as not ticked,
  // so the negation in the handler reports a real boolean.
  const isTicked = useFieldData(field.name, ownTick ?? defaultValue) === true;

  // Both calls are needed: the own state moves the tick outside of a form, and `onChange` tells
  // the owner. A default of true reports false on the first tap and true on the second.
  function handleToggle() {
    setOwnTick(!isTicked);
    onChange(!isTicked);
  }
  return (
    <Checkbox
      id={name}
      optionLabel={actionText?.value?.text}
      disabled={disabled}
      checked={isTicked}
      isErrored={isErrored}
      onToggle={handleToggle}
      mulitpleActionText={field.multipleActionText}
      onClick={onClick}
    />
  );
}

interface CheckboxProps {
  /** Passed to `onToggle`. */
  id: string;
  optionLabel?: string;
  disabled?: boolean;
  checked?: boolean;
  isErrored?: boolean;
  onToggle: (id: string) => void;
  /** The texts after the label, such as links. */
  mulitpleActionText?: readonly ActionText[];
  onClick?: (action: Action) => void;
}

export function Checkbox({
  id,
  optionLabel = '',
  disabled,
  checked = false,
  isErrored,
  onToggle,
  mulitpleActionText,
  onClick,
}: CheckboxProps) {
  // The tappable area grows to fill the row only if no texts follow the label. A missing list and
  // an empty one count alike, as `!undefined` and `!0` are both true. The texts are drawn only if
  // there is an `onClick` to run their actions.
  return (
    // The texts are outside of the checkbox, because they run actions of their own. Inside it,
    // screen readers couldn't reach them.
    <View style={styles.row}>
      <ChoiceArea
        {...useErrorProps(isErrored)}
        role="checkbox"
        isChecked={checked}
        disabled={disabled}
        hitSlop={{ top: 10, bottom: 10 }}
        onPress={() => onToggle(id)}
        style={[styles.choice, !mulitpleActionText?.length && styles.filling]}
      >
        <TickBox checked={checked} />
        <TextView
          variant={TypographyVariant.Body1}
          weight={FontWeight.Regular}
          style={styles.label}
        >
          {optionLabel}
        </TextView>
      </ChoiceArea>
      {onClick ? <ActionTexts actionTexts={mulitpleActionText} onClick={onClick} /> : null}
    </View>
  );
}

type ActionText = RenderableComponent<RichTextValue>;

interface ActionTextsProps {
  actionTexts?: readonly ActionText[];
  onClick: (action: Action) => void;
}

/** Texts that run an action when tapped, such as the links of a consent. */
export function ActionTextComponent(props: ActionTextsProps) {
  // Without this check, a list whose items all lack a value would leave an empty row in the
  // parent's layout.
  return listOf(props.actionTexts).some(({ value }) => value) ? (
    <View style={styles.actionTexts}>
      <ActionTexts {...props} />
    </View>
  ) : null;
}

function ActionTexts({ actionTexts, onClick }: ActionTextsProps) {
  // The items carry no id, so their position is the key. An item without an action is disabled and
  // has no button role, so it reads as plain text. The look depends on the action's `url`, not on
  // the action itself: an action without one can be tapped but keeps the plain style.
  return listOf(actionTexts).map(({ value, action }, index) =>
    value ? (
      <Pressable
        key={index}
        role={action ? 'button' : undefined}
        disabled={!action}
        hitSlop={5}
        onPress={() => action && onClick(action)}
        style={({ pressed }) => [
          styles.actionText,
          action?.url ? styles.linkArea : styles.plainArea,
          pressed && styles.pressed,
        ]}
      >
        <RichTextView
          richTextValue={value}
          variant={TypographyVariant.Body1}
          weight={FontWeight.Medium}
          style={action?.url ? styles.link : styles.plain}
        />
      </Pressable>
    ) : null,
  );
}

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/** Texts that don't fit beside the label start below the label, not below the box. */
const indent = normalizeHorizontal(16) + 4;

/**
 * The row's start padding of 8 + indent and the choice's margin of -indent belong together. If
 * indent is 20, the padding is 28 and the box starts at 28 - 20 = 8, while texts that wrap onto a
 * new line start at 28. Changing one without the other moves the box.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    paddingStart: 8 + indent,
    paddingEnd: 16,
  },
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    flexShrink: 1,
    marginStart: -indent,
  },
  filling: { flexGrow: 1 },
  label: { flexShrink: 1, color: tesselColors.gray[400], fontSize: 12 },
  actionTexts: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
  actionText: { flexShrink: 1 },
  plainArea: { marginStart: 5 },
  linkArea: { marginStart: 4 },
  pressed: { opacity: 0.5 },
  plain: { color: tesselColors.gray[500], fontSize: normalizeHorizontal(12) },
  link: { color: tesselColors.gray[700], fontSize: normalizeVertical(12) },
});
