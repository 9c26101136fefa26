/*
 * Lets the user choose from a list of options, which is either always visible or opened from a
 * box. A hook combines the form's value with the rule for the input type, and gives the layout the
 * current choice and a function that toggles an option. Both layouts draw their options through
 * the same cell, which picks a component by the field's look and passes taps back to that
 * function. The dropdown adds only its open state, the closed box and the list around the cells.
 * Sizes and text styles of the box and its list come from a small table keyed by the view type.
 */
import {
  createElement,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ComponentRef,
  type PropsWithChildren,
  type Ref,
} from 'react';
import {
  Keyboard,
  LayoutAnimation,
  Platform,
  ScrollView,
  StyleSheet,
  View,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { ChevronDown } from '@/designsystem/icons/Icon';
import { ChoiceArea, ChoiceAreaAround } from '@/designsystem/options/ChoiceArea';
import { drawableStyle } from '@/designsystem/styles/toViewStyle';
import { useStyles } from '@/designsystem/styles/useStyles';
import { RichTextView } from '@/designsystem/text/RichTextView';
import { TextView } from '@/designsystem/text/TextView';
import { tesselColors } from '@/designsystem/tokens/colors';
import { FontWeight, TypographyVariant } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import {
  DropdownCellViewType,
  DropdownDisplayType,
  DropdownInputType,
  type DropdownFieldValue,
  type DropdownOption,
} from '@/network/wire/form';
import type { ServerTextStyle } from '@/network/wire/style';
import { listOf, ownEntry } from '@/platform/json';
import { useErrorProps } from '../ErrorText';
import type { FieldViewProps } from '../FieldMapper';
import { FormsContext, useFieldData } from '../FormsContext';
import { choiceRule, preselected, type Choice } from './choice';
import { DropDownOptionCard, hasButtons, optionCell } from './optionCells';

type DropdownFieldProps = Omit<FieldViewProps<DropdownFieldValue>, 'onError'>;

/** Lets the user choose one or several options, from a dropdown or a list that is always open. */
export function DropdownField({ field, onClick, ...state }: DropdownFieldProps) {
  // The preselected option is passed twice for two purposes: as `defaultValue` it seeds the
  // choice, and as `selectedOption` it lets the closed box find a title for an option that the
  // list lacks.
  return (
    <MultiValueInput
      {...state}
      name={field.name}
      label={field.label}
      title={field.title}
      inputType={field.inputType}
      displayType={field.displayType}
      viewType={field.viewType}
      options={field.options}
      defaultValue={field.selectedOption}
      selectedOption={field.selectedOption}
      gridInfo={field.gridViewInfo}
      disabled={field.disabled}
      addOptionButton={field.addOptionButton}
      onAddOptionButtonClick={onClick}
      containerStyle={field.containerStyle}
    />
  );
}

interface MultiValueInputProps
  extends
    Pick<DropdownFieldProps, 'onChange' | 'isErrored' | 'isLoading'>,
    Pick<
      DropdownFieldValue,
      | 'name'
      | 'label'
      | 'title'
      | 'inputType'
      | 'displayType'
      | 'viewType'
      | 'options'
      | 'selectedOption'
      | 'disabled'
      | 'addOptionButton'
      | 'containerStyle'
    > {
  /** The options that are chosen at first. Inside a form, the form's value is used instead. */
  defaultValue?: DropdownFieldValue['selectedOption'];
  gridInfo?: DropdownFieldValue['gridViewInfo'];
  /**
   * Runs the action of the button below the options, and also receives the actions of buttons
   * inside the option cells.
   */
  onAddOptionButtonClick?: (action: Action) => void;
}

export function MultiValueInput(props: MultiValueInputProps) {
  const { name, label, displayType, addOptionButton, onAddOptionButtonClick } = props;
  // The choice is held here, above both layouts, so opening and closing the dropdown can't lose
  // it.
  const { choice, toggle } = useChoice(props);
  const isDropdown = displayType === DropdownDisplayType.DROPDOWN;
  // Both candidates are declared at module level, so their identity is stable between renders. A
  // component created here would be mounted anew on each render, and the dropdown would close. A
  // display type other than DROPDOWN, or none, gives the inline list.
  const Options = isDropdown ? Dropdown : InlineOptions;
  return (
    <View id={name} style={[isDropdown && styles.spaced, drawableStyle(props.containerStyle)]}>
      {label ? (
        <TextView
          variant={TypographyVariant.Body2}
          weight={FontWeight.Medium}
          style={styles.caption}
        >
          {label}
        </TextView>
      ) : null}
      <Options {...props} choice={choice} onToggle={toggle} />
      {addOptionButton?.value ? (
        <TesselButton
          value={addOptionButton.value}
          onClick={() => addOptionButton.action && onAddOptionButtonClick?.(addOptionButton.action)}
        />
      ) : null}
    </View>
  );
}

/** The current choice, which the form holds. Outside of a form, the view holds it. */
function useChoice({ name, inputType, defaultValue, isLoading, onChange }: MultiValueInputProps) {
  // Rules are shared constants, so this reference changes only when the input type maps to a
  // different rule. Going from RADIO to FLAT_INPUT keeps the same object and causes no new report
  // below.
  const rule = choiceRule(inputType);
  // The initializer runs on the first render only. A later change of `defaultValue` doesn't reset
  // a choice that the view holds itself.
  const [ownChoice, setOwnChoice] = useState(() => preselected(defaultValue));
  // Reading through the rule repairs a value of the wrong shape: a single string held for a
  // CHECKBOX field becomes an empty list, and a list held for a RADIO field becomes ''.
  const choice = rule.read(useFieldData(name, ownChoice));
  const { onPick } = useContext(FormsContext);

  // As an effect event, this sees the latest `choice` and `onChange` without making the effect
  // depend on them. The `false` marks a report that no tap caused; reports from taps leave that
  // argument out.
  const report = useEffectEvent(() => onChange(choice, false));
  // Reports once after mounting, so that the owner knows the initial choice even if the user never
  // taps, and again if the rule changes.
  useEffect(() => report(), [rule]);

  function toggle(id: string) {
    if (isLoading) {
      return;
    }
    // This is told about each tap that gets past the loading check, even one that leaves the
    // choice as it was. `onChange` below is called only for a new choice.
    onPick?.(name ?? '', id);
    // The comparison is by identity. Tapping the chosen radio option 'b' again gives 'b', an equal
    // string, so nothing is reported. The rule for several options builds a new array on each tap,
    // so it always reports.
    const next = rule.pick(choice, id);
    if (next !== choice) {
      setOwnChoice(next);
      onChange(next);
    }
  }
  return { choice, toggle };
}

interface OptionsProps extends MultiValueInputProps {
  choice: Choice;
  onToggle: (id: string) => void;
}

function InlineOptions(props: OptionsProps) {
  const { gridInfo, viewType, options } = props;
  // Yields a whole number of at least 1, which the divisions below rely on. A missing value
  // becomes NaN and then 1, 0 becomes 1, 2.7 becomes 2, and -3 is raised to 1.
  const columns = Math.max(1, Math.floor(Number(gridInfo?.columns)) || 1);
  const shown = listOf(options);
  // Rich cards have a width of their own, so only other options share the row evenly.
  const isEven = columns > 1 && viewType !== DropdownCellViewType.RICH;
  // Holds the index at which each row starts. Five options in 2 columns need ceil(2.5) = 3 rows,
  // which start at 0, 2 and 4. The last row has one option, still 50% wide when the options share
  // the row evenly.
  const rows = Array.from({ length: Math.ceil(shown.length / columns) }, (_, row) => row * columns);
  return (
    <OptionGroup {...props}>
      {rows.map((start) => (
        <View key={start} style={columns > 1 && styles.gridRow}>
          {shown.slice(start, start + columns).map((option, column) => (
            <View key={column} style={isEven && { width: `${100 / columns}%` }}>
              <OptionCell {...props} option={option} index={start + column} />
            </View>
          ))}
        </View>
      ))}
    </OptionGroup>
  );
}

function OptionGroup({
  label,
  title,
  inputType,
  isErrored,
  children,
}: PropsWithChildren<OptionsProps>) {
  // The role has to match that of the cells inside: checkboxes sit in a plain group, radio options
  // in a radio group.
  return (
    <View
      {...useErrorProps(isErrored)}
      role={choiceRule(inputType).isMultiple ? 'group' : 'radiogroup'}
      aria-label={label || title?.text}
    >
      {children}
    </View>
  );
}

interface OptionCellProps extends OptionsProps {
  option: DropdownOption;
  index: number;
}

function OptionCell({
  option,
  index,
  choice,
  onToggle,
  disabled,
  gridInfo,
  onAddOptionButtonClick,
  ...look
}: OptionCellProps) {
  const { id = '' } = option;
  const isOpenList = look.displayType === DropdownDisplayType.DROPDOWN;
  // This is the server's number, not the corrected one of the inline list. Cells need to tell a
  // missing number, meaning no grid, from 1.
  const columns = gridInfo?.columns;
  // An option without an id is never shown as selected, because '' also stands for no choice.
  // Wrapping and flattening lets one test serve both kinds of choice: 'b' becomes ['b'], and a
  // list stays as it is. `fullWidthPress` takes effect only in an open dropdown list or for RADIO
  // fields.
  return createElement(optionCell(look, columns), {
    id,
    option,
    optionLabel: option.title,
    selected: id !== '' && [choice].flat().includes(id),
    disabled,
    onToggle,
    onAction: onAddOptionButtonClick,
    role: choiceRule(look.inputType).isMultiple ? 'checkbox' : 'radio',
    index,
    columns,
    isRowAligned: !isOpenList && columns !== undefined,
    fullWidthPress:
      (isOpenList || look.inputType === DropdownInputType.RADIO) && option.fullWidthPress,
  });
}

/** A box that shows the choice. A tap on the box opens the list of options below it. */
function Dropdown(props: OptionsProps) {
  const { title, options, viewType, isLoading, onToggle } = props;
  const [isOpen, setIsOpen] = useState(false);
  const box = useRef<ComponentRef<typeof View>>(null);
  const look = lookOf(viewType);

  function flip() {
    Keyboard.dismiss();
    // This configures the next layout change, so it has to come before the state update that
    // causes it.
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setIsOpen(!isOpen);
  }
  function choose(id: string) {
    // `toggle` ignores taps while loading as well, but without this check the list would close
    // although nothing was chosen.
    if (!isLoading) {
      // One tap closes the list for every input type, so choosing several options means opening it
      // again for each.
      setIsOpen(false);
      onToggle(id);
      if (Platform.OS === 'web') {
        // The option that has the focus disappears. Without a new focus, the Tab key would start
        // again at the top of the page.
        box.current?.focus();
      }
    }
  }
  // `onToggle` comes after the spread props, so the cells call `choose`, which closes the list,
  // instead of the plain toggle.
  return (
    <>
      {title ? <RichTextView richTextValue={title} variant={TypographyVariant.Body2} /> : null}
      <ClosedBox {...props} ref={box} isOpen={isOpen} onPress={flip} />
      {isOpen ? (
        <ScrollView nestedScrollEnabled style={look.list} contentContainerStyle={look.listContent}>
          <OptionGroup {...props}>
            {listOf(options).map((option, index) => (
              <OptionCell key={index} {...props} option={option} index={index} onToggle={choose} />
            ))}
          </OptionGroup>
        </ScrollView>
      ) : null}
    </>
  );
}

interface ClosedBoxProps extends OptionsProps {
  ref: Ref<ComponentRef<typeof View>>;
  isOpen: boolean;
  onPress: () => void;
}

/** The box that shows the current choice and opens or closes the list. */
function ClosedBox({ ref, isOpen, onPress, ...props }: ClosedBoxProps) {
  const { label, title, inputType, viewType, isErrored } = props;
  const look = lookOf(viewType);
  const isFlat = viewType === DropdownCellViewType.FLAT_INPUT;
  const chosen = chosenOptions(props);
  const text = chosen.map((option) => option.title).join(', ');
  const isCard = inputType === DropdownInputType.DROPDOWN_OPTION;
  // Only the DROPDOWN_OPTION input type shows its choice as a card. With nothing chosen there is
  // no card, and the box falls back to the text.
  const card = isCard ? chosen[0] : undefined;
  // A card with buttons of its own needs the other kind of area, the same distinction that option
  // cards make in the open list.
  const Area = card && hasButtons(card) ? ChoiceAreaAround : ChoiceArea;
  // The accessible name joins the field's name and the choice, such as "Bank, A". Empty parts are
  // dropped, so without a choice it is just "Bank". The card inside gets no `onSelect`, which
  // leaves opening the list to the box.
  return (
    <Area
      {...useErrorProps(isErrored)}
      ref={ref}
      role="button"
      aria-label={[label || title?.text, text].filter(Boolean).join(', ')}
      aria-expanded={isOpen}
      onPress={onPress}
      style={[
        styles.box,
        isFlat
          ? [styles.underlined, isErrored && styles.errored]
          : [styles.outlined, isOpen && styles.open, isCard && styles.outlinedCard],
      ]}
    >
      <View style={styles.filling}>
        {card ? (
          <DropDownOptionCard id={card.id} option={card} />
        ) : (
          <ChosenText {...props} text={text} titleStyle={chosen[0]?.titleStyle} />
        )}
      </View>
      <ChevronDown width={look.chevron} fill={isFlat ? tesselColors.gray[400] : undefined} />
    </Area>
  );
}

interface ChosenTextProps extends Pick<MultiValueInputProps, 'label' | 'viewType'> {
  text: string;
  titleStyle?: ServerTextStyle;
}

/**
 * Shows the label as a placeholder while there is no text. The server's title style comes last, so
 * it overrides the box's colors, but the FLAT_INPUT look doesn't apply it.
 */
function ChosenText({ label, viewType, text, titleStyle }: ChosenTextProps) {
  const { formatTextStylesForUI } = useStyles();
  const { variant, weight } = lookOf(viewType);
  return (
    <TextView
      variant={variant}
      weight={weight}
      style={[
        styles.boxText,
        viewType === DropdownCellViewType.FLAT_INPUT
          ? [styles.flatText, !text && styles.flatLabel]
          : [!text && styles.placeholder, formatTextStylesForUI(titleStyle)],
      ]}
    >
      {text || label}
    </TextView>
  );
}

/** The chosen options. The server may preselect an option that isn't in the list. */
function chosenOptions({ options, selectedOption, choice }: OptionsProps): DropdownOption[] {
  // The list comes first, so its version of an option wins over the preselected one with the same
  // id.
  const known = [...listOf(options), ...listOf([selectedOption].flat())];
  // An id that matches no option maps to an empty array, which `flatMap` removes. For the ids
  // ['b', 'x'] with only 'b' known, the result holds one option.
  return [choice].flat().flatMap((id) => known.find((option) => option.id === id) ?? []);
}

const styles = StyleSheet.create({
  spaced: { gap: 8 },
  caption: { color: tesselColors.gray[700] },
  gridRow: { flexDirection: 'row' },
  filling: { flex: 1 },
  box: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 56 },
  outlined: {
    paddingStart: 10,
    paddingEnd: 16,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: tesselColors.gray[300],
    backgroundColor: tesselColors.white,
  },
  open: { borderColor: tesselColors.secondary },
  outlinedCard: { paddingStart: 16, paddingEnd: 36 },
  underlined: { borderBottomWidth: 1, borderBottomColor: tesselColors.gray[300] },
  errored: { borderBottomColor: tesselColors.error[300] },
  // This keeps a text of several lines away from the frame.
  boxText: { paddingVertical: 7 },
  placeholder: { color: tesselColors.gray[500] },
  flatText: { fontSize: 32, lineHeight: 36, color: tesselColors.gray[800] },
  flatLabel: { color: tesselColors.gray[300] },
  flatList: { width: '100%', maxHeight: 400, marginTop: 24 },
  flatListContent: { paddingBottom: 20 },
  panel: {
    width: '100%',
    maxHeight: 200,
    borderRadius: 10,
    backgroundColor: tesselColors.white,
  },
  raised: {
    elevation: 2,
    shadowColor: '#10182808',
    shadowOpacity: 1,
    shadowOffset: { width: 0, height: 4 },
    shadowRadius: 6,
  },
  panelContent: { padding: 16 },
});

interface BoxLook {
  variant: TypographyVariant;
  weight: FontWeight;
  chevron: number;
  list: StyleProp<ViewStyle>;
  listContent: ViewStyle;
}

/**
 * The looks below copy from this one, so a change here reaches them unless they override the
 * property. It reads `styles` while the module loads and must stay below that declaration.
 */
const large: BoxLook = {
  variant: TypographyVariant.Heading3,
  weight: FontWeight.Bold,
  chevron: 40,
  list: styles.panel,
  listContent: styles.panelContent,
};

const looks: Readonly<Record<string, BoxLook>> = {
  [DropdownCellViewType.RICH]: large,
  [DropdownCellViewType.FLAT_INPUT]: {
    ...large,
    list: styles.flatList,
    listContent: styles.flatListContent,
  },
};

const compact: BoxLook = {
  ...large,
  variant: TypographyVariant.Body2,
  weight: FontWeight.Medium,
  chevron: 16,
  list: [styles.panel, styles.raised],
};

/**
 * A view type that is missing or has no entry in the table gets the compact look.
 */
function lookOf(viewType: string | undefined): BoxLook {
  return ownEntry(looks, viewType ?? '') ?? compact;
}
