import {
  ConsentResponseType,
  type CheckboxFieldValue,
  type ConsentCheckboxState,
  type ConsentValue,
} from '@/network/wire/form';
import { listOf } from '@/platform/json';
import type { FormState } from './FormState';
import { freshContent } from './freshFields';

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

/**
 * The user's ticks after the consent has changed. A box whose text has changed loses its tick, even
 * one that the server has set: the user hasn't agreed to the new text.
 */
export function freshTicks(
  former: ConsentValue | undefined,
  consent: ConsentValue | undefined,
  ticks: ConsentTicks,
): ConsentTicks {
  const formerBoxes = boxesOf(former);
  const fresh = new Map<string, boolean>();
  for (const [key, box] of boxesOf(consent)) {
    const formerBox = formerBoxes.get(key);
    const held = {
      entry: { data: ticks.get(key) ?? formerBox?.defaultValue === true },
      isChanged: ticks.has(key),
    };
    const { entry, isChanged } = freshContent(formerBox, box, held);
    if (isChanged) {
      fresh.set(key, entry?.data === true);
    }
  }
  return fresh;
}

/** The boxes that a consent is drawn with, as fields. */
function boxesOf(consent: ConsentValue | undefined): Map<string, CheckboxFieldValue> {
  const { consentType, checkboxField, checkboxFields } = consent ?? {};
  const boxes =
    consentType === ConsentResponseType.MULTI_CHECKBOX ? listOf(checkboxFields) : [checkboxField];
  return new Map(
    boxes.flatMap((box, index) =>
      box?.value
        ? [[tickKey(box.value, index), { ...box.value, formFieldType: 'CHECKBOX' }] as const]
        : [],
    ),
  );
}
