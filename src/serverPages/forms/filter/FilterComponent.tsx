/*
 * Draws a filter form as a column of categories beside the options of the open one, with a clear
 * and an apply button below. The only state kept here is which category is open; the choices live
 * in the form state that is passed in. A press on an option goes through `toggleOption` to
 * `onValueChange`, and the form state that comes back decides the marks, the dots and whether the
 * buttons can be pressed. That state is also copied to the app's store after drawing, where code
 * outside the form can read it.
 */
import { useEffect, useState, type ReactElement } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { ImageComponentResolve } from '@/designsystem/image/ImageComponentResolve';
import { ChoiceArea } from '@/designsystem/options/ChoiceArea';
import { RadioMark, TickBox } from '@/designsystem/options/RadioButton';
import { useStyles } from '@/designsystem/styles/useStyles';
import { TextView } from '@/designsystem/text/TextView';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { DropdownOption, FormFieldValue, FormWidgetData } from '@/network/wire/form';
import { listOf, ownEntry, textOrNone } from '@/platform/json';
import { dispatch } from '@/platform/storeRef';
import { setFilterFormState } from '@/platform/ui/UiContextSlice';
import { getResetStateAction, type FormState } from '../FormState';
import type { FieldsLayout } from '../ZeniForm';
import { hasValue, inputTypeOf, isChosen, toggleOption } from './filterRules';

interface FilterComponentProps
  extends
    Pick<FieldsLayout, 'fields' | 'onValueChange' | 'formState'>,
    Pick<FormWidgetData, 'applyButton' | 'clearAllButton'> {
  /**
   * Called after the form was told to reset itself, so the host only has to react to the clearing
   * and needn't change the form.
   */
  onClearAll: (action: Action | undefined, state: FormState) => void;
  onFilterApply: (action: Action | undefined, state: FormState) => void;
}

/** The filter categories, with the options of the open category beside them and buttons below. */
export function FilterComponent({
  fields,
  onValueChange,
  formState,
  applyButton,
  clearAllButton,
  onClearAll,
  onFilterApply,
}: FilterComponentProps) {
  const { state, getFieldValue, dispatch: changeForm } = formState;
  // This is a position in `fields`, not a name, so the fields have to keep their order while the
  // view is open. A reordered list would show another category without a tap.
  const [chosenIndex, setChosenIndex] = useState(0);
  const field = fields[chosenIndex];

  // Runs after the first drawing too, so the store has the state before anything is chosen. It has
  // to stay above the early return below, because React needs the same hooks in the same order
  // each time.
  useEffect(() => {
    dispatch(setFilterFormState(state));
  }, [state]);

  // Without fields, or with an index past their end, nothing is drawn, and that includes the
  // buttons.
  if (!field) {
    return null;
  }
  const { name = '' } = field;
  const entry = getFieldValue(name);
  // Holds one flag for each category, in the order of `fields`. The flags [false, true] put a dot
  // on the second category and enable both buttons; with [false, false] both are disabled, so
  // there is nothing to clear or apply.
  const inUse = fields.map((each) => hasValue(getFieldValue(each.name ?? '')));
  const isEmpty = !inUse.includes(true);

  // The options' list has the category's name as its key. Opening another category therefore
  // mounts a new list that starts at its top, instead of keeping the scroll position of the
  // previous one.
  return (
    <View style={styles.filter}>
      <View style={styles.columns}>
        <ScrollView
          role="tablist"
          showsVerticalScrollIndicator={false}
          style={styles.categories}
          contentContainerStyle={styles.categoryList}
        >
          {fields.map((each, index) => (
            <Category
              key={each.name ?? index}
              field={each}
              isOpen={index === chosenIndex}
              hasValue={inUse[index]}
              onPress={() => setChosenIndex(index)}
            />
          ))}
        </ScrollView>
        <ScrollView
          key={name}
          role={inputTypeOf(field) === 'RADIO' ? 'radiogroup' : 'group'}
          aria-label={field.label}
          showsVerticalScrollIndicator={false}
          style={styles.options}
        >
          {listOf(field.options).map((option, index) => (
            <InputTypeMapper
              key={option.id ?? index}
              inputType={inputTypeOf(field)}
              item={option}
              disabled={option.disabled}
              formFieldValue={entry?.data}
              initalValue={entry?.initialValue}
              handleChange={() => onValueChange(name, toggleOption(field, entry, option))}
            />
          ))}
        </ScrollView>
      </View>
      <View style={styles.buttons}>
        <View style={styles.half}>
          <TesselButton
            value={
              clearAllButton?.value && {
                ...clearAllButton.value,
                style: { ...clearAllButton.value.style, height: 56 },
              }
            }
            isDisabled={isEmpty}
            onClick={() => {
              // `state` was read for this drawing, so the callback below still gets the choices
              // from before the reset.
              changeForm(getResetStateAction(fields));
              onClearAll(clearAllButton?.action, state);
            }}
          />
        </View>
        <View style={styles.half}>
          <TesselButton
            value={applyButton?.value}
            isDisabled={isEmpty}
            isLoading={state.buttonState.isLoading}
            onClick={() => onFilterApply(applyButton?.action, state)}
          />
        </View>
      </View>
    </View>
  );
}

interface CategoryProps {
  field: FormFieldValue;
  /**
   * True for the one category whose options are shown.
   */
  isOpen: boolean;
  hasValue?: boolean;
  onPress: () => void;
}

/** The title of a category. A dot shows that an option is chosen in it. */
function Category({ field: { label }, isOpen, hasValue, onPress }: CategoryProps) {
  // The dot can't be heard, so the label says the same in words: "Type" with a choice is read as
  // "Type, in use". Filtering out empty parts avoids a stray comma if the label is missing or
  // nothing is chosen.
  return (
    <ChoiceArea
      role="tab"
      isChecked={isOpen}
      aria-label={[label, hasValue && 'in use'].filter(Boolean).join(', ')}
      hitSlop={{ top: 10, bottom: 10 }}
      style={styles.category}
      onPress={onPress}
    >
      <TextView
        variant={TypographyVariant.Body1}
        weight={isOpen ? FontWeight.Bold : FontWeight.Medium}
        style={[styles.categoryTitle, isOpen && styles.openCategoryTitle]}
      >
        {label}
      </TextView>
      {hasValue ? <View style={styles.dot} /> : null}
    </ChoiceArea>
  );
}

interface OptionProps {
  /**
   * Selects an entry of `optionKinds`. A type without an entry draws no row at all.
   */
  inputType: string;
  item: DropdownOption;
  /**
   * Decides alone whether the row can be pressed and has a grey title. The row doesn't look at
   * `item.disabled`, so the caller has to pass that on.
   */
  disabled?: boolean;
  /** Called with the option's id. */
  handleChange: (id?: string) => void;
  /** The `data` of the category's form entry. */
  formFieldValue?: unknown;
  /** The `initialValue` of the category's form entry. */
  initalValue?: unknown;
}

/** The row of one option. Filters draw only the input types RADIO and CHECKBOX. */
export function InputTypeMapper({
  inputType,
  item,
  disabled,
  handleChange,
  formFieldValue,
  initalValue,
}: OptionProps) {
  // Has to come before the early return below, since hooks can't be skipped in some drawings and
  // run in others.
  const { formatTextStylesForUI } = useStyles();
  const kind = ownEntry(optionKinds, inputType);
  if (!kind) {
    return null;
  }
  const { role, hasPicture, drawMark } = kind;
  // Puts the two props back into the shape of a form entry, which `isChosen` expects beside the
  // option.
  const isChecked = isChosen(item, { data: formFieldValue, initialValue: initalValue });
  // The press reports the option's id, but `FilterComponent` ignores it and toggles the whole
  // option it drew the row for. In the title's styles the disabled colour comes last, so it also
  // wins over a colour from the server's `titleStyle`.
  return (
    <ChoiceArea
      role={role}
      // An account's picture is named after its bank, so screen readers would read the bank twice.
      aria-label={textOrNone(item.title)}
      isChecked={isChecked}
      disabled={disabled}
      hitSlop={{ top: 10, bottom: 10 }}
      style={styles.option}
      onPress={() => handleChange(item.id)}
    >
      <View style={styles.optionContent}>
        {hasPicture && item.image ? (
          <View>
            <ImageComponentResolve value={item.image} />
          </View>
        ) : null}
        <TextView
          variant={TypographyVariant.Body1}
          weight={FontWeight.Semi}
          style={[
            styles.optionTitle,
            item.titleStyle ? formatTextStylesForUI(item.titleStyle) : styles.plainTitle,
            disabled && styles.disabledTitle,
          ]}
        >
          {item.title}
        </TextView>
      </View>
      {drawMark(isChecked)}
    </ChoiceArea>
  );
}

/**
 * What differs between the input types. The rest of the row is the same for all of them.
 */
interface OptionKind {
  role: 'radio' | 'checkbox';
  /**
   * Allows a picture, which is still drawn only if the option has an image.
   */
  hasPicture: boolean;
  drawMark: (isChecked: boolean) => ReactElement;
}

/**
 * A new entry is enough for `InputTypeMapper` to draw another input type. The role of the
 * surrounding list is chosen separately in `FilterComponent`, where everything except RADIO counts
 * as a plain group.
 */
const optionKinds: Readonly<Record<string, OptionKind>> = {
  RADIO: {
    role: 'radio',
    hasPicture: false,
    drawMark: (isChecked) => <RadioMark selected={isChecked} radioButtonType="RICH" />,
  },
  CHECKBOX: {
    role: 'checkbox',
    hasPicture: true,
    drawMark: (isChecked) => <TickBox checked={isChecked} size={20} />,
  },
};

const { normalizeHorizontal, normalizeVertical } = tesselDimension;

/**
 * The columns have a fixed height, so long lists scroll inside them and the buttons below stay in
 * place. The categories neither grow nor shrink, which leaves the remaining width to the options.
 */
const styles = StyleSheet.create({
  filter: { gap: normalizeVertical(24) },
  columns: { flexDirection: 'row', height: 200 },
  categories: {
    flexGrow: 0,
    flexShrink: 0,
    width: normalizeHorizontal(100),
    borderRightWidth: 1,
    borderRightColor: tesselPalette.color_gray_300,
  },
  categoryList: { gap: 24 },
  category: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  categoryTitle: {
    flexShrink: 1,
    fontSize: 16,
    lineHeight: 20,
    color: tesselPalette.color_gray_400,
  },
  openCategoryTitle: { color: tesselPalette.color_secondary_500 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: tesselPalette.color_success_500 },
  options: { paddingLeft: normalizeHorizontal(16) },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    marginBottom: 20,
  },
  optionContent: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 12 },
  optionTitle: { flexShrink: 1 },
  plainTitle: { fontSize: 16, lineHeight: 20, color: tesselPalette.color_gray_800 },
  disabledTitle: { color: tesselPalette.color_gray_400 },
  buttons: { flexDirection: 'row', gap: normalizeHorizontal(12) },
  // Browsers ignore the height of a button that fills half of the row, so it is set here.
  half: { flex: 1, minHeight: normalizeVertical(56) },
});
