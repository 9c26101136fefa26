/*
 * Lists one gallery entry for each kind of option view, and each entry draws the same three
 * options as a radio group. The group holds the chosen id, marks the option with that id, and
 * stores the id that a pressed view reports. The views differ in their props, so a shared cell
 * type and a small adapter let one loop draw them all.
 */
import { useState, type ComponentType } from 'react';
import { View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type { DropdownOption } from '@/network/wire/form';
import { staticImage } from '@/platform/assets/staticImage';
import type { OptionProps } from './optionParts';
import { FlatDropDownOption, RadioButtonCard } from './options';
import { RadioButton } from './RadioButton';
import { RichHorizontalRadioButtonCard, RichVerticalRadioButtonCard } from './RichRadioButtonCards';

function picture(file: string, size: number) {
  return { type: 'ImageValue', source: staticImage(file), width: size, height: size };
}

/**
 * The last option is disabled and has `tooltipText`, so `RadioButtonCard` draws it with
 * `ChoiceAreaAround`. It has no `disabledIcon`, so with `fullWidthPress` its mark is left out as
 * well.
 */
const options: DropdownOption[] = [
  {
    id: 'savings',
    title: 'Savings account',
    subtitle: { value: { text: 'State bank, ending 1234' } },
  },
  { id: 'current', title: 'Current account' },
  {
    id: 'credit',
    title: 'Credit card',
    disabled: true,
    image: {
      type: 'ContainerImageValue',
      childImagePosition: 'BOTTOM_RIGHT',
      baseImage: picture('upi_accounts/base_credit_card.png', 24),
      childImage: picture('banks/hdfc.webp', 12),
    },
    tagValue: {
      text: 'Not accepted',
      textColor: '#B42318',
      backgroundColor: '#FEF3F2',
      tooltipText: 'This shop takes no credit cards',
      actionButton: {
        value: {
          buttonViewType: 'TOOLTIP',
          image: { ...picture('upi_accounts/info_circle.png', 24), alternateText: 'Why?' },
        },
      },
    },
  },
];

type Cell = ComponentType<OptionProps & { index: number; fullWidthPress?: boolean }>;

/**
 * `RadioButton` takes a text instead of an option, so the title is handed over as `optionLabel`.
 */
function PlainRadioButton({ id = '', option, onToggle = () => undefined, ...state }: OptionProps) {
  return <RadioButton {...state} id={id} optionLabel={option.title} onToggle={onToggle} />;
}

function Choice({ Cell }: { Cell: Cell }) {
  // This has to be the id of one of the options, or the group starts with nothing chosen.
  const [chosen, setChosen] = useState('savings');
  return (
    <View role="radiogroup">
      {options.map((option, index) => (
        <Cell
          key={option.id}
          index={index}
          id={option.id}
          option={option}
          selected={option.id === chosen}
          onToggle={setChosen}
          fullWidthPress
        />
      ))}
    </View>
  );
}

const cells: Record<string, Cell> = {
  RadioButtonCard,
  FlatDropDownOption,
  RadioButton: PlainRadioButton,
  RichVerticalRadioButtonCard,
  RichHorizontalRadioButtonCard,
};

export const gallery: GalleryEntry[] = Object.entries(cells).map(([name, Cell]) => ({
  name,
  record: options,
  // The state lives in `Choice`, so a press in one entry doesn't change the choice in another.
  draw: () => <Choice Cell={Cell} />,
}));
