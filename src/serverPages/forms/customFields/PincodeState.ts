import type { ActionResponse, FieldAnswer } from '@/network/wire/answer';
import type { FormFieldValue, PincodeFieldData } from '@/network/wire/form';
import { isSameData, textOf } from '@/platform/json';
import { followStart } from '../followStart';
import { followRules } from './followRules';

/** The inputs of the field. A lookup of the first fills in the others. */
export type AddressPart = 'pincode' | 'city' | 'state';
type Place = Readonly<Record<'city' | 'state', string>>;
type Texts = Readonly<Partial<Record<AddressPart, string>>>;

export interface PincodeState {
  /** What is shown. A text that the user has cleared is empty; one that was never given is absent. */
  texts: Texts;
  errors: Readonly<Partial<Record<AddressPart, readonly string[]>>>;
  /** Something was given, looked up or typed beside the pincode as it stands now. */
  isSettled: boolean;
  /** City and state as the server has looked them up for this pincode. */
  found?: Place;
  /** What the server is asked, a new record each time. */
  question?: { pincode: string };
  isTouched: boolean;
}

const LOOKUP_LENGTH = 6;

export function startOfPincode({ pincode, city, state }: PincodeFieldData): PincodeState {
  const given = textIn(pincode?.value?.value);
  return {
    texts: given ? { pincode: given, city: textIn(city?.value), state: textIn(state?.value) } : {},
    errors: {},
    isSettled: Boolean(given),
    isTouched: false,
  };
}

/** An empty text counts as none given. */
const textIn = (value: unknown) => textOf(value) || undefined;

export function withText(
  former: PincodeState,
  part: AddressPart,
  text: string,
  { hasLookup = false, interacted = true } = {},
): PincodeState {
  if (text === (former.texts[part] ?? '')) {
    return former;
  }
  const state = {
    ...former,
    texts: { ...former.texts, [part]: text },
    isTouched: former.isTouched || interacted,
  };
  if (part !== 'pincode') {
    return { ...state, isSettled: text !== '' || former.isSettled };
  }
  const question = hasLookup && text.length === LOOKUP_LENGTH ? { pincode: text } : undefined;
  // After a deleted digit the old city and state stay in sight.
  return question || text === ''
    ? { ...withPlace(state), question }
    : { ...state, isSettled: false, question };
}

/** With another city and state, or none; what was wrong with the former ones is gone with them. */
function withPlace(state: PincodeState, place?: Place): PincodeState {
  return {
    ...state,
    texts: { pincode: state.texts.pincode, ...place },
    errors: { pincode: state.errors.pincode },
    isSettled: place !== undefined,
    found: place,
  };
}

export function withErrors(
  state: PincodeState,
  part: AddressPart,
  found: readonly string[] = [],
): PincodeState {
  if (found.length === 0 && !state.errors[part]) {
    return state;
  }
  const errors = { ...state.errors, [part]: found.length > 0 ? found : undefined };
  return part === 'pincode' && errors.pincode
    ? withPlace({ ...state, errors })
    : { ...state, errors };
}

/**
 * Fits the field to a new record of the server's. The record's city and state belong to the record's
 * pincode, so they are ignored when the user has entered another one.
 */
export function withRecord(
  old: PincodeFieldData,
  data: PincodeFieldData,
  state: PincodeState,
): PincodeState {
  const { texts, found } = state;
  const before = startOfPincode(old).texts;
  const start = startOfPincode(data).texts;
  const isLocked = data.pincode?.value?.disabled;
  const pincode = followStart(texts.pincode, before.pincode, start.pincode, isLocked);
  const isReplaced = pincode !== texts.pincode;
  const isOwn = !isReplaced && (found !== undefined || (pincode ?? '') !== (before.pincode ?? ''));

  function follow(part: 'city' | 'state') {
    if (!isOwn) {
      // An input that never had a text holds none of the user's.
      const given = found?.[part] ?? (texts[part] === undefined ? undefined : before[part]);
      return followStart(texts[part], given, start[part], data[part]?.disabled);
    }
    // A new lock replaces what the user may have typed. An input that was locked before stays as it
    // is.
    return data[part]?.disabled && !old[part]?.disabled
      ? (found?.[part] ?? textIn(data[part]?.value))
      : texts[part];
  }
  const next: Texts = { pincode, city: follow('city'), state: follow('state') };
  const errorsOf = (part: AddressPart, oldField?: FormFieldValue, field?: FormFieldValue) => {
    const isSame = next[part] === texts[part];
    const isFound = part !== 'pincode' && isOwn && next[part] === found?.[part];
    return isFound
      ? undefined
      : followRules(next[part], isSame ? state.errors[part] : undefined, oldField, field);
  };
  const errors = {
    pincode: errorsOf('pincode', old.pincode?.value, data.pincode?.value),
    city: errorsOf('city', old.city, data.city),
    state: errorsOf('state', old.state, data.state),
  };
  return isSameData([next, errors], [texts, state.errors])
    ? state
    : {
        texts: next,
        errors,
        isSettled: isOwn ? state.isSettled : Boolean(pincode),
        found: isReplaced ? undefined : found,
        question: isReplaced ? undefined : state.question,
        isTouched: false,
      };
}

/** An answer counts only for the pincode that it was asked for. */
export function withAnswer(
  state: PincodeState,
  asked: PincodeState['question'],
  { actionResponseContext, errorMessage }: ActionResponse,
): PincodeState {
  if (!state.question || asked?.pincode !== state.texts.pincode) {
    return state;
  }
  const place = actionResponseContext as FieldAnswer | undefined;
  const [city, region] = [textIn(place?.city), textIn(place?.state)];
  if (city && region) {
    return withPlace(state, { city, state: region });
  }
  const message = textIn(errorMessage);
  return message ? withErrors(state, 'pincode', [message]) : withPlace(state);
}

/**
 * The field's value, by the names of its inputs. It stands only while it is what the screen shows,
 * with nothing cleared and nothing wrong.
 */
export function addressIn(
  { texts, errors, isSettled }: PincodeState,
  { pincode, city, state }: PincodeFieldData,
): Record<string, string> | undefined {
  const isCleared = Object.values(texts).includes('');
  const isWrong = Object.values(errors).some(Boolean);
  return isSettled && !isCleared && !isWrong
    ? {
        [pincode?.value?.name ?? 'pincode']: texts.pincode ?? '',
        [city?.name ?? 'city']: texts.city ?? '',
        [state?.name ?? 'state']: texts.state ?? '',
      }
    : undefined;
}
