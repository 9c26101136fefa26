import {
  ConsentResponseType,
  type CheckboxFieldValue,
  type ConsentCheckboxState,
  type ConsentValue,
} from '@/network/wire/form';
import { listOf } from '@/platform/json';
import type { FormState } from './FormState';
import { refreshField } from './refreshFields';

type ConsentTicks = FormState['consentTicks'];

interface ConsentState {
  /** Whether the user has given the consent, so that the form may be sent. */
  isGiven: boolean;
  /** The state of each checkbox, as it is sent. Empty unless the consent has several checkboxes. */
  checkboxes: ConsentCheckboxState[];
}

/** Works out from the user's ticks whether a consent is given. */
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

/** The key of a checkbox's tick. It stays the same when the server sends the consent again. */
export function tickKey(box: CheckboxFieldValue | undefined, index = 0): string {
  return box?.name ?? String(index);
}

/**
 * The user's ticks after the server has changed the consent. A checkbox with a new text loses its
 * tick, even if the server had set it, because the user hasn't agreed to the new text.
 */
export function refreshTicks(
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
    const { entry, isChanged } = refreshField(formerBox, box, held);
    if (isChanged) {
      fresh.set(key, entry?.data === true);
    }
  }
  return fresh;
}

/** The checkboxes that a consent shows, as form fields. */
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
