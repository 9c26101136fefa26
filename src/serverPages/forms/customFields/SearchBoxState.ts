import type { ActionResponse, FieldAnswer, SearchBoxSuggestion } from '@/network/wire/answer';
import type { SearchBoxFieldData } from '@/network/wire/form';
import { isSameData, listOf } from '@/platform/json';
import { followStart } from '../followStart';
import { errorsAfterRefresh } from './errorsAfterRefresh';

export interface SearchBoxState {
  text: string;
  /** The id of the suggestion that the user has picked. Empty if the text was typed. */
  id: string;
  errors?: readonly string[];
  suggestions: readonly SearchBoxSuggestion[];
  /** The text to search for. Each new object starts a search. */
  question?: { prefix: string };
  isTouched: boolean;
}

export function initialSearchState({ searchBox }: SearchBoxFieldData): SearchBoxState {
  return { text: String(searchBox?.value ?? ''), id: '', suggestions: [], isTouched: false };
}

/** Adapts the search box to a new record from the server. */
export function withRecord(
  old: SearchBoxFieldData,
  data: SearchBoxFieldData,
  state: SearchBoxState,
): SearchBoxState {
  const choiceOf = ({ id, text }: SearchBoxState) => ({ id, text });
  const start = initialSearchState(data);
  const choice = followStart(
    choiceOf(state),
    choiceOf(initialSearchState(old)),
    choiceOf(start),
    data.searchBox?.disabled,
  );
  if (!isSameData(choice, choiceOf(state))) {
    return start;
  }
  // The rules apply to typed texts only, not to a suggestion that the user has picked.
  const errors = state.id
    ? undefined
    : errorsAfterRefresh(state.text, state.errors, old.searchBox, data.searchBox);
  return isSameData(errors, state.errors) ? state : { ...state, errors, isTouched: false };
}

export function withText(
  state: SearchBoxState,
  text: string,
  { minCharsToSearch, searchBoxAction }: SearchBoxFieldData,
  interacted = true,
): SearchBoxState {
  if (text === state.text) {
    return state;
  }
  const typed = { ...state, text, id: '', isTouched: state.isTouched || interacted };
  return searchBoxAction && text.length >= (minCharsToSearch ?? Infinity)
    ? { ...typed, question: { prefix: text } }
    : { ...typed, suggestions: [] };
}

export function withErrors(state: SearchBoxState, found: readonly string[] = []): SearchBoxState {
  return found.length > 0 || state.errors
    ? { ...state, errors: found.length > 0 ? found : undefined }
    : state;
}

export function withAnswer(
  state: SearchBoxState,
  { actionResponseContext }: ActionResponse,
): SearchBoxState {
  const found = (actionResponseContext as FieldAnswer | undefined)?.suggestions;
  return state.question && Array.isArray(found)
    ? { ...state, suggestions: listOf(found).filter(({ title }) => typeof title === 'string') }
    : state;
}

/** Takes a suggestion that the user has picked. A search that is still running is dropped. */
export function withPick(
  state: SearchBoxState,
  { id, title }: SearchBoxSuggestion,
): SearchBoxState {
  return {
    ...state,
    text: title,
    id,
    errors: undefined,
    suggestions: [],
    question: undefined,
    isTouched: true,
  };
}

/** The field's value. `undefined` while the box is empty or its text has an error. */
export function choiceIn({ text, id, errors }: SearchBoxState): SearchBoxSuggestion | undefined {
  return text !== '' && !errors ? { id, title: text } : undefined;
}
