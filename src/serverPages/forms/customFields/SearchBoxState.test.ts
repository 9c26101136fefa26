import type { FormFieldValue, SearchBoxFieldData } from '@/network/wire/form';
import {
  choiceIn,
  startOfSearch,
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
  ['a short text is not searched', [type('ba')], { value: typed('ba') }],
  ['a longer one is', [type('ban'), answer], { value: typed('ban'), asked: 'ban', listed: 1 }],
  ['without an action none is', [type('ban', { minCharsToSearch: 3 })], { value: typed('ban') }],
  [
    'a shorter text empties the list',
    [type('ban'), answer, type('ba')],
    { value: typed('ba'), asked: 'ban' },
  ],
  ['a pick ends the search', [type('ban'), pick, answer], { value: bank }],
  ['a pick replaces a refused text', [refuse, type('ban1'), pick], { value: bank }],
  ['typing on is no pick', [pick, type('Ba')], { value: typed('Ba') }],
  ['a cleared box has no value', [type('ba'), type('')], {}],
  ['a refused text is none', [refuse, type('b1')], {}],
])('%s', (_, steps, { value, asked, listed = 0 }) => {
  const state = steps.reduce((current, step) => step(current), startOfSearch(data));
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
  ['an untouched text is replaced', box('SBI'), [], box('HDFC'), typed('HDFC')],
  ['a typed one stays', box('SBI'), [type('b1')], box('HDFC'), typed('b1')],
  ['so does a pick', box('SBI'), [pick], box('HDFC'), bank],
  [
    'a locked box has the text of the server',
    box(),
    [pick],
    box('SBI', { disabled: true }),
    typed('SBI'),
  ],
  ['a new pattern refuses a typed text', box(), [type('b1')], box('', letters), undefined],
  [
    'one that no longer does is forgotten',
    box('', letters),
    [refuse, type('b1')],
    box(),
    typed('b1'),
  ],
])('fresh record: %s', (_, old, steps, fresh, value) => {
  const held = steps.reduce((current, step) => step(current), startOfSearch(old));
  expect(choiceIn(withRecord(old, fresh, held))).toEqual(value);
});
