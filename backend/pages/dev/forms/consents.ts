/*
 * Shows one submit area for each kind of consent, without other fields. Each sample holds a title,
 * a consent and optional extra button data, and a small builder turns it into a slot with its own
 * submit widget.
 */
import type { ConsentValue, SubmitButtonData } from '@/network/wire/form';
import type { Slot } from '@/network/wire/page';
import { navigate } from '../../../builders/action.ts';
import { checkbox, formPage, submitButton } from '../../../builders/form.ts';
import { slot, widget } from '../../../builders/page.ts';

/**
 * Also used by the sticky form, so a change here shows there too.
 */
export const terms = { value: { text: 'Terms' }, action: navigate('/demo/two') };

/**
 * The third element is optional and holds settings beside the consent, such as secondary buttons
 * and a footer. Only the last sample uses it.
 */
const samples: readonly [title: string, consent: ConsentValue, more?: SubmitButtonData][] = [
  [
    'By sending',
    {
      consentType: 'DEFAULT',
      text: { text: 'By sending you agree', subText: 'You can take it back at any time' },
    },
  ],
  [
    'One box',
    {
      consentType: 'CHECKBOX',
      checkboxField: { value: checkbox('one', 'I agree', { multipleActionText: [terms] }) },
    },
  ],
  [
    'Several boxes',
    {
      consentType: 'MULTI_CHECKBOX',
      checkboxFields: [
        { value: checkbox('rules', 'I have read the rules', { mandatory: true }) },
        { value: checkbox('offers', 'Send me offers', { defaultValue: true }) },
      ],
    },
  ],
  [
    'Links',
    {
      consentType: 'ACTION_TEXT',
      actionTexts: [{ value: { text: 'Sending accepts the' } }, terms],
    },
    {
      buttonOrientation: 'ROW',
      secondaryButtons: [
        { value: { title: 'Not now', buttonViewType: 'OUTLINE' }, action: navigate('/demo/one') },
      ],
      footerValue: { value: { titleValue: { text: 'Nothing is sent before that' } } },
    },
  ],
];

/**
 * The extra data is spread last, so a sample that names `consent` or `headerValue` there replaces
 * the values set here.
 */
function areaSlot([title, consent, more]: (typeof samples)[number]): Slot {
  const data = {
    submitButton: submitButton({
      consent,
      headerValue: { value: { titleValue: { text: title, style: { fontWeight: 'bold' } } } },
      ...more,
    }),
  };
  // The title is also the name of the slot, so titles must stay distinct.
  return slot(title, widget('SUBMIT_BUTTON_WIDGET', data));
}

/** A submit area for each kind of consent. */
export const consents = formPage('Consents', samples.map(areaSlot));
