import { DropdownInputType, type DropdownOption } from '@/network/wire/form';
import { listOf, ownEntry } from '@/platform/json';

/** What is chosen: the option's id, or the ids of several in the order in which they were ticked. */
export type Choice = string | readonly string[];

interface ChoiceRule {
  isSeveral?: boolean;
  /** Brings what a form holds or a server preselects into the rule's own form. */
  read: (held: unknown) => Choice;
  /** What is chosen after a tap on an option. */
  pick: (held: Choice, id: string) => Choice;
}

const nothing: readonly string[] = [];

const one: ChoiceRule = {
  read: (held) => (Array.isArray(held) ? '' : ((held as string | null | undefined) ?? '')),
  pick: (_, id) => id,
};

const several: ChoiceRule = {
  isSeveral: true,
  read: (held) => (Array.isArray(held) ? (held as string[]) : nothing),
  pick: (held, id) => {
    const ids = [held].flat();
    return ids.includes(id) ? ids.filter((ticked) => ticked !== id) : [...ids, id];
  },
};

/** Later kinds of input, of which this app knows nothing. */
const none: ChoiceRule = { read: () => '', pick: () => '' };

const rules: Readonly<Record<DropdownInputType, ChoiceRule>> = {
  [DropdownInputType.RADIO]: one,
  [DropdownInputType.FLAT_INPUT]: one,
  [DropdownInputType.DROPDOWN_OPTION]: one,
  [DropdownInputType.CHECKBOX]: several,
};

export function choiceRule(inputType?: string | null): ChoiceRule {
  return inputType ? (ownEntry(rules, inputType) ?? none) : one;
}

/** The ids of what the server preselects. */
export function preselected(options?: DropdownOption | DropdownOption[] | null): unknown {
  return Array.isArray(options) ? listOf(options).map(({ id }) => id) : options?.id;
}
