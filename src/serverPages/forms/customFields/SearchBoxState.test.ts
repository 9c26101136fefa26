import type { FormFieldValue, SearchBoxFieldData } from '@/network/wire/form';
import {
  choiceIn,
  initialSearchState,
  withAnswer,
  withErrors,
  withPick,
  withRecord,
  withText,
  type SearchBoxState,
} from './SearchBoxState';

const data: SearchBoxFieldData = { minCharsToSearch: 3, searchBoxAction: { type: 'FIND' } };
const bank = { id: 'b1', title: 'Bank of India' };

type Step = (state: SearchBoxState) => SearchBoxState;

const type =
  (text: string, options = data): Step =>
  (state) =>
    withText(state, text, options);
const answer: Step = (state) =>
  withAnswer(state, { actionResponseContext: { suggestions: [bank] } });
const pick: Step = (state) => withPick(state, bank);
const refuse: Step = (state) => withErrors(state, ['No digits']);

const typed = (title: string) => ({ id: '', title });

test.each<[string, Step[], { value?: object; asked?: string; listed?: number }]>([
  ['a text that is too short starts no search', [type('ba')], { value: typed('ba') }],
  [
    'a longer text is searched and shows suggestions',
    [type('ban'), answer],
    { value: typed('ban'), asked: 'ban', listed: 1 },
  ],
  [
    'a field without a search action starts no search',
    [type('ban', { minCharsToSearch: 3 })],
    { value: typed('ban') },
  ],
  [
    'shortening the text empties the list',
    [type('ban'), answer, type('ba')],
    { value: typed('ba'), asked: 'ban' },
  ],
  ['picking a suggestion ends the search', [type('ban'), pick, answer], { value: bank }],
  [
    'a picked suggestion is sent in place of a text with an error',
    [refuse, type('ban1'), pick],
    { value: bank },
  ],
  [
    'typing on turns a picked suggestion into a typed text',
    [pick, type('Ba')],
    { value: typed('Ba') },
  ],
  ['a cleared box has no value', [type('ba'), type('')], {}],
  ['a text with an error is not sent', [refuse, type('b1')], {}],
])('%s', (_, steps, { value, asked, listed = 0 }) => {
  const state = steps.reduce((current, step) => step(current), initialSearchState(data));
  expect(choiceIn(state)).toEqual(value);
  expect(state.question?.prefix).toBe(asked);
  expect(state.suggestions).toHaveLength(listed);
});

const box = (value?: string, options: Partial<FormFieldValue> = {}): SearchBoxFieldData => ({
  ...data,
  searchBox: { formFieldType: 'TEXT_BOX', value, ...options },
});
const letters = {
  validationRuleList: [{ ruleType: 'REGEX', regex: '^\\D*$', errorMessage: 'No digits' } as const],
};

test.each<[string, SearchBoxFieldData, Step[], SearchBoxFieldData, value?: object]>([
  ['an unchanged text is replaced', box('SBI'), [], box('HDFC'), typed('HDFC')],
  ['a typed text stays', box('SBI'), [type('b1')], box('HDFC'), typed('b1')],
  ['a picked suggestion stays', box('SBI'), [pick], box('HDFC'), bank],
  [
    'a disabled box takes the server’s text',
    box(),
    [pick],
    box('SBI', { disabled: true }),
    typed('SBI'),
  ],
  ['a new pattern refuses a typed text', box(), [type('b1')], box('', letters), undefined],
  [
    'an error goes when its pattern goes',
    box('', letters),
    [refuse, type('b1')],
    box(),
    typed('b1'),
  ],
])('fresh record: %s', (_, old, steps, fresh, value) => {
  const held = steps.reduce((current, step) => step(current), initialSearchState(old));
  expect(choiceIn(withRecord(old, fresh, held))).toEqual(value);
});
