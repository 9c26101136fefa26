import type { ActionResponse, FieldAnswer, SearchBoxSuggestion } from '@/network/wire/answer';
import type { SearchBoxFieldData } from '@/network/wire/form';
import { isSameData, listOf } from '@/platform/json';
import { followStart } from '../followStart';
import { followRules } from './followRules';

export interface SearchBoxState {
  text: string;
  /** Of the suggestion that gave the text; empty for a typed one. */
  id: string;
  errors?: readonly string[];
  suggestions: readonly SearchBoxSuggestion[];
  /** What the server is asked, a new record each time. */
  question?: { prefix: string };
  isTouched: boolean;
}

export function startOfSearch({ searchBox }: SearchBoxFieldData): SearchBoxState {
  return { text: String(searchBox?.value ?? ''), id: '', suggestions: [], isTouched: false };
}

/** Fits the box to a new record of the server's. */
export function withRecord(
  old: SearchBoxFieldData,
  data: SearchBoxFieldData,
  state: SearchBoxState,
): SearchBoxState {
  const choiceOf = ({ id, text }: SearchBoxState) => ({ id, text });
  const start = startOfSearch(data);
  const choice = followStart(
    choiceOf(state),
    choiceOf(startOfSearch(old)),
    choiceOf(start),
    data.searchBox?.disabled,
  );
  if (!isSameData(choice, choiceOf(state))) {
    return start;
  }
  // What was picked isn't judged.
  const errors = state.id
    ? undefined
    : followRules(state.text, state.errors, old.searchBox, data.searchBox);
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

/** What is picked replaces a refused text too, and nothing that is still being searched counts. */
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

/** The field's value: none while the box is empty or its text refused. */
export function choiceIn({ text, id, errors }: SearchBoxState): SearchBoxSuggestion | undefined {
  return text !== '' && !errors ? { id, title: text } : undefined;
}
