/*
 * Shows dropdown fields in many combinations of input type, display type, cell view and columns,
 * next to action fields and a checkbox with links. A local builder makes one field per input type
 * for each combination, and the page spreads the results into its slots. The form is built inside
 * the answer because its pictures need the origin of the request, and it is then asked to answer
 * that same request.
 */
import type {
  ActionFieldValue,
  DropdownCellViewType,
  DropdownFieldValue,
  DropdownOption,
} from '@/network/wire/form';
import type { PageSource } from '../../../answers/sources.ts';
import { navigate } from '../../../builders/action.ts';
import { checkbox, formPage, formSlot } from '../../../builders/form.ts';
import { picture, richText } from '../../../builders/widgets.ts';

/**
 * The leading undefined gives a field without an input type, which the label shows as "No type". A
 * type added here adds one field to each of the eight combinations below.
 */
const inputTypes = [undefined, 'RADIO', 'CHECKBOX', 'DROPDOWN_OPTION', 'FLAT_INPUT'] as const;
const text = (content: string) => ({ value: { text: content } });
const open = navigate('/dev/forms/texts');
const darkTitle = { style: { color: '#1D2939' } };

export const choices: PageSource = {
  answer: (request) => {
    const { origin } = request;
    // The same options serve all the dropdowns. The last one is disabled, so each dropdown also
    // shows an option that can't be chosen.
    const options: DropdownOption[] = [
      { id: 'savings', title: 'Savings', subtitle: text('Ending 1234') },
      { id: 'current', title: 'Current', subtitle: text('Ending 5678') },
      { id: 'closed', title: 'Closed', subtitle: text('Since May'), disabled: true },
    ].map((option) => ({ ...option, fullWidthPress: true }));

    /** A field for each input type. All of them have the same display type and look. */
    const fields = (
      displayType: DropdownFieldValue['displayType'],
      viewType?: DropdownCellViewType,
      columns?: number,
    ): DropdownFieldValue[] => {
      // Pictures are 64 wide only if both a view type and columns are given: `RICH` in 2 columns
      // gets 64, but `DROPDOWN_V0` in 2 columns has no view type and gets 32.
      const side = columns && viewType ? 64 : 32;
      const image = picture(origin, 'banks/hdfc.webp', { width: side, height: side });
      return inputTypes.map((inputType) => {
        // Parts that are undefined drop out of the label. For example, `DROPDOWN_OPTION` with
        // `RICH` and 2 columns gives "DROPDOWN OPTION, RICH, in 2".
        const look = [inputType ?? 'No type', viewType, columns && `in ${columns}`];
        const label = look.filter(Boolean).join(', ').replaceAll('_', ' ');
        return {
          formFieldType: 'DROPDOWN',
          name: `${displayType}: ${label}`,
          label,
          inputType,
          displayType,
          viewType,
          gridViewInfo: columns ? { columns } : undefined,
          options: options.map((option) => ({ ...option, image })),
        };
      });
    };

    // Field names join the display type and the label, which keeps them distinct across both
    // dropdown slots. Repeating a combination would repeat its names.
    return formPage('Choices', [
      formSlot('actions', [...actions(origin), agreement]),
      formSlot('inline', [
        ...fields('INLINE'),
        ...fields('DROPDOWN_V0', undefined, 2),
        ...fields('BUTTON_LIST', 'FLAT_INPUT'),
        ...fields('INLINE', 'RICH', 1),
        ...fields('INLINE', 'RICH', 2),
      ]),
      formSlot('dropdown', [
        ...fields('DROPDOWN'),
        ...fields('DROPDOWN', 'RICH'),
        ...fields('DROPDOWN', 'FLAT_INPUT'),
      ]),
    ]).answer(request);
  },
};

/**
 * Three layouts of an action field: a banner alone, a row whose action sits on the arrow, and a
 * row whose action sits on the picture. Names come from the position, `action0` to `action2`, so
 * reordering the list renames the fields.
 */
function actions(origin: string): ActionFieldValue[] {
  const size = { width: 24, height: 24 };
  const bank = picture(origin, 'upi_accounts/base_bank.png', size);
  const banner = { width: 300, height: 100, alternateText: 'Recharge a phone' };
  return [
    {
      viewType: 'ImageValue',
      renderableImage: {
        value: picture(origin, 'bbps/contact_page_banner.png', banner),
        action: open,
      },
    },
    {
      image: bank,
      title: richText('Link an account', darkTitle),
      description: { text: 'With an arrow' },
      next: {
        value: { image: picture(origin, 'app/chevron_right_new_1.png', size) },
        action: open,
      },
    },
    {
      title: richText('Link a card', darkTitle),
      description: { text: 'Without an arrow' },
      renderableImage: { value: bank, action: open },
    },
  ].map((field, index) => ({ formFieldType: 'ACTION', name: `action${index}`, ...field }));
}

/**
 * Each piece of the text carries its own action, so one label can lead to a page and also run a
 * command in the app.
 */
const agreement = checkbox('agreement', 'I agree to', {
  multipleActionText: [
    { ...text('the terms'), action: open },
    { ...text('and the fees'), action: { type: 'CLIENT_COPY_TO_CLIPBOARD' } },
  ],
});
