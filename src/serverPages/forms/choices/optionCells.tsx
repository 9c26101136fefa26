/*
 * Decides which component draws an option of a choice field, and defines those that look like
 * cards or checkboxes. The selection goes by display type, input type, view type and number of
 * columns, and each result accepts the same set of props. Card options are turned into a card
 * record, which the factory from the context draws; the row around it then decides whether a press
 * chooses the option. The test for buttons inside a card is shared with the closed dropdown box,
 * so both treat such cards alike.
 */
import type { ComponentType, PropsWithChildren } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { ChoiceArea, ChoiceAreaAround } from '@/designsystem/options/ChoiceArea';
import {
  choiceProps,
  isOptionDisabled,
  type OptionProps,
} from '@/designsystem/options/optionParts';
import { FlatDropDownOption, RadioButtonCard } from '@/designsystem/options/options';
import {
  RichHorizontalRadioButtonCard,
  RichVerticalRadioButtonCard,
} from '@/designsystem/options/RichRadioButtonCards';
import { tesselColors } from '@/designsystem/tokens/colors';
import { CardsViewType, OrientationType, type RichCard } from '@/network/wire/card';
import {
  DropdownCellViewType,
  DropdownDisplayType,
  DropdownInputType,
  type DropdownFieldValue,
  type DropdownOption,
} from '@/network/wire/form';
import type { TagValue } from '@/network/wire/value';
import { ownEntry } from '@/platform/json';
import { ValueType } from '@/serverPages/cards/ValueMapper';
import { useCardMapper } from '../cardFactory';
import { Checkbox } from './CheckboxField';

/** The props that every cell gets. Each cell uses those that it needs. */
interface CellProps extends OptionProps {
  id: string;
  onToggle: (id: string) => void;
  /** The option's position in the list. */
  index: number;
  /** The number of columns, if the field is shown as a grid. */
  columns?: number;
  fullWidthPress?: boolean;
  isRowAligned?: boolean;
}

type Cell = ComponentType<CellProps>;

/**
 * `CardCell` can be used here, above its declaration, because function declarations are hoisted.
 * Turning it into a constant would break this table when the module loads.
 */
const openListCells: Readonly<Record<DropdownInputType, Cell>> = {
  [DropdownInputType.FLAT_INPUT]: FlatDropDownOption,
  [DropdownInputType.RADIO]: RadioButtonCard,
  [DropdownInputType.CHECKBOX]: RadioButtonCard,
  [DropdownInputType.DROPDOWN_OPTION]: CardCell,
};

type Look = Pick<DropdownFieldValue, 'inputType' | 'displayType' | 'viewType'>;

/** Returns the view that draws each option of a field. */
export function optionCell({ inputType, displayType, viewType }: Look, columns?: number): Cell {
  const isRich = viewType === DropdownCellViewType.RICH;
  if (displayType === DropdownDisplayType.DROPDOWN) {
    const plain = isRich ? RichDropDownOption : RadioButtonCard;
    // The input type is looked up first. The view type matters only if the input type is missing
    // or has no entry in the table.
    return ownEntry(openListCells, inputType ?? '') ?? plain;
  }
  if (isRich) {
    // Only exactly 1 gives the vertical card. A missing number of columns gives the horizontal
    // one, just as 2 does.
    return columns === 1 ? RichVerticalRadioButtonCard : RichHorizontalRadioButtonCard;
  }
  return inputType === DropdownInputType.CHECKBOX ? TickCell : RadioButtonCard;
}

/**
 * Adapts the cell's props to the checkbox. The remaining props go into the disabled check together
 * with the option, so the option's own state counts as well as the field's.
 */
function TickCell({ id, option, selected, onToggle, ...state }: CellProps) {
  return (
    <View style={styles.tickCell}>
      <Checkbox
        id={id}
        optionLabel={option.title}
        checked={selected}
        disabled={isOptionDisabled({ option, ...state })}
        onToggle={onToggle}
      />
    </View>
  );
}

/**
 * Passes the toggle on under the name that the card expects, and drops `isRowAligned` so that the
 * card keeps its default order.
 */
function CardCell({ onToggle, isRowAligned: _, ...props }: CellProps) {
  return <DropDownOptionCard {...props} onSelect={onToggle} />;
}

interface OptionCardProps extends Omit<OptionProps, 'onToggle'> {
  onSelect?: (id: string) => void;
  /** Whether the card is at the end of its row. */
  isRowAligned?: boolean;
  /** Whether a press on the card chooses the option. Otherwise only the card's own buttons work. */
  fullWidthPress?: boolean;
}

/** An option that looks like a card. */
export function DropDownOptionCard({
  onSelect,
  isRowAligned = false,
  fullWidthPress = false,
  ...props
}: OptionCardProps) {
  const { option, disabled } = props;
  // There may be no factory in the context. `card` is then undefined, and the row below stays
  // empty and can't be pressed.
  const drawCard = useCardMapper();
  // The card takes the full width only if the field is disabled and the option has no
  // `disabledIcon`; in all other cases it takes 90%.
  const card = drawCard?.({
    ...optionCard(props, disabled && !option.disabledIcon ? '100%' : '90%'),
    body: option.body,
  });
  const style = [styles.cardRow, isRowAligned && styles.reversed];
  // Without `fullWidthPress` the row is a plain view, so a press beside the card's own buttons
  // does nothing.
  return card && fullWidthPress ? (
    <CardChoice {...props} onToggle={onSelect} style={style}>
      {card}
    </CardChoice>
  ) : (
    <View style={style}>{card}</View>
  );
}

/** An option card with a larger picture, for the open list of a field without an input type. */
export function RichDropDownOption(props: OptionProps) {
  const drawCard = useCardMapper();
  const card = drawCard?.({ ...optionCard(props, '100%'), iconSize: 'MEDIUM' });
  // Draws nothing at all without a card, unlike the card above, which leaves an empty row.
  return card ? (
    <CardChoice {...props} style={styles.cardRow}>
      {card}
    </CardChoice>
  ) : null;
}

interface CardChoiceProps extends PropsWithChildren, OptionProps {
  style: StyleProp<ViewStyle>;
}

/** Makes a whole card choose its option. The card's own buttons still work. */
function CardChoice({ style, children, ...props }: CardChoiceProps) {
  const { title, subtitle } = props.option;
  // Cards with buttons need an area that goes around them, so `hasButtons` has to cover every part
  // of the card that can be pressed.
  const Area = hasButtons(props.option) ? ChoiceAreaAround : ChoiceArea;
  return (
    <Area
      {...choiceProps(props)}
      aria-label={[title, subtitle?.value?.text].filter(Boolean).join(', ')}
      style={style}
    >
      {children}
    </Area>
  );
}

/** Whether an option's card has buttons or a tappable text of its own. */
export function hasButtons({ actionButton, tagValue, subtitle }: DropdownOption): boolean {
  // These are the parts that `optionCard` hands to the card: the button as `next`, the tag, and
  // the subtitle as `description`. A new tappable part there needs a check here too.
  return Boolean(actionButton?.value || tagValue?.actionButton?.value || subtitle?.action);
}

function optionCard(props: OptionProps, width: string): RichCard {
  const { title, titleStyle, image, subtitle, tagValue, actionButton } = props.option;
  const { gray } = tesselColors;
  // The order of the spreads in the title's style matters. The server's style overrides the
  // default weight and color, and the gray of a disabled option overrides both. A disabled option
  // with a red title is therefore gray but keeps its weight.
  return {
    type: ValueType.RICH_CARD,
    viewType: CardsViewType.RICH_CARD,
    icon: image,
    title: {
      value: {
        text: title,
        style: {
          fontWeight: 'medium',
          color: gray[800],
          ...titleStyle,
          ...(isOptionDisabled(props) && { color: gray[500] }),
        },
        showClipboard: false,
        type: '',
      },
    },
    description: subtitle,
    tagValue: tagValue && withSlimButton(tagValue),
    style: {
      flexDirection: 'row',
      alignItems: 'center',
      paddingTop: 12,
      paddingBottom: 12,
      flex: 1,
      width,
    },
    iconBackgroundColor: gray[25],
    orientation: OrientationType.LANDSCAPE,
    next: actionButton,
  };
}

function withSlimButton(tag: TagValue): TagValue {
  const { actionButton } = tag;
  // Builds copies, so the server's record stays unchanged for later renders. The fixed values come
  // last and win: { padding: 9, width: 80 } becomes { padding: 0, width: 80, marginLeft: 8 }. A
  // tag without a button value is returned as it is.
  return actionButton?.value
    ? {
        ...tag,
        actionButton: {
          ...actionButton,
          value: {
            ...actionButton.value,
            style: { ...actionButton.value.style, padding: 0, marginLeft: 8 },
          },
        },
      }
    : tag;
}

const styles = StyleSheet.create({
  tickCell: { paddingVertical: 10 },
  cardRow: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  reversed: { flexDirection: 'row-reverse', width: '100%' },
});
