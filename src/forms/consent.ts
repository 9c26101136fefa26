import {
  ConsentResponseType,
  type CheckboxFieldValue,
  type ConsentCheckboxState,
  type ConsentValue,
} from '@/network/wire/form';
import { listOf } from '@/platform/json';
import type { FormState } from './FormState';

type ConsentTicks = FormState['consentTicks'];

interface ConsentState {
  /** The boxes that have to be ticked are. */
  isGiven: boolean;
  /** What is sent of each box; only a consent with several boxes has any. */
  checkboxes: ConsentCheckboxState[];
}

/** What a consent comes to, by its record and by the boxes that the user has ticked or unticked. */
export function consentState(consent: ConsentValue | undefined, ticks: ConsentTicks): ConsentState {
  const { consentType, checkboxField, checkboxFields } = consent ?? {};
  if (consentType === ConsentResponseType.MULTI_CHECKBOX) {
    const checkboxes = listOf(checkboxFields).map(({ value }, index) => ({
      isChecked: isTicked(value, ticks, index),
      mondatory: value?.mandatory ?? false,
      index,
      name: value?.name,
    }));
    const isGiven = checkboxes.every(({ isChecked, mondatory }) => isChecked || !mondatory);
    return { isGiven, checkboxes };
  }
  return {
    isGiven:
      consentType === ConsentResponseType.CHECKBOX
        ? isTicked(checkboxField?.value, ticks)
        : !consentType || givenBySending.has(consentType),
    checkboxes: [],
  };
}

const givenBySending: ReadonlySet<string> = new Set<ConsentResponseType>([
  ConsentResponseType.DEFAULT,
  ConsentResponseType.ACTION_TEXT,
]);

export function isTicked(
  box: CheckboxFieldValue | undefined,
  ticks: ConsentTicks,
  index?: number,
): boolean {
  return ticks.get(tickKey(box, index)) ?? box?.defaultValue === true;
}

/** A refreshed record keeps its ticks by name. */
export function tickKey(box: CheckboxFieldValue | undefined, index = 0): string {
  return box?.name ?? String(index);
}
