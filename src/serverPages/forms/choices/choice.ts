import { DropdownInputType, type DropdownOption } from '@/network/wire/form';
import { listOf, ownEntry } from '@/platform/json';

/** The id of the chosen option, or the ids of several options in the order of their ticks. */
export type Choice = string | readonly string[];

interface ChoiceRule {
  isMultiple?: boolean;
  /** Turns the form's value, or what the server preselects, into a valid choice. */
  read: (held: unknown) => Choice;
  /** Returns the choice after a tap on an option. */
  pick: (held: Choice, id: string) => Choice;
}

const nothing: readonly string[] = [];

const singleChoice: ChoiceRule = {
  read: (held) => (Array.isArray(held) ? '' : ((held as string | null | undefined) ?? '')),
  pick: (_, id) => id,
};

const multipleChoice: ChoiceRule = {
  isMultiple: true,
  read: (held) => (Array.isArray(held) ? (held as string[]) : nothing),
  pick: (held, id) => {
    const ids = [held].flat();
    return ids.includes(id) ? ids.filter((ticked) => ticked !== id) : [...ids, id];
  },
};

/** For input types that this version of the app doesn't know. Their options can't be chosen. */
const noChoice: ChoiceRule = { read: () => '', pick: () => '' };

const rules: Readonly<Record<DropdownInputType, ChoiceRule>> = {
  [DropdownInputType.RADIO]: singleChoice,
  [DropdownInputType.FLAT_INPUT]: singleChoice,
  [DropdownInputType.DROPDOWN_OPTION]: singleChoice,
  [DropdownInputType.CHECKBOX]: multipleChoice,
};

export function choiceRule(inputType?: string | null): ChoiceRule {
  return inputType ? (ownEntry(rules, inputType) ?? noChoice) : singleChoice;
}

/** The id or ids of the options that the server preselects. */
export function preselected(options?: DropdownOption | DropdownOption[] | null): unknown {
  return Array.isArray(options) ? listOf(options).map(({ id }) => id) : options?.id;
}
