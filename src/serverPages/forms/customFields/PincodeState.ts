import type { ActionResponse, FieldAnswer } from '@/network/wire/answer';
import type { FormFieldValue, PincodeFieldData } from '@/network/wire/form';
import { isSameData, textOf } from '@/platform/json';
import { followStart } from '../followStart';
import { errorsAfterRefresh } from './errorsAfterRefresh';

/** The inputs of the field. A lookup of the pincode fills in the city and the state. */
export type AddressPart = 'pincode' | 'city' | 'state';
type Place = Readonly<Record<'city' | 'state', string>>;
type Texts = Readonly<Partial<Record<AddressPart, string>>>;

export interface PincodeState {
  /** The texts on screen. Cleared texts are empty, and texts that were never set are missing. */
  texts: Texts;
  errors: Readonly<Partial<Record<AddressPart, readonly string[]>>>;
  /**
   * Whether city and state belong to the current pincode: they came with it, were looked up for it
   * or were typed after it.
   */
  isPlaceCurrent: boolean;
  /** The city and state that the server has looked up for the current pincode. */
  lookedUp?: Place;
  /** The pincode to look up. Each new object starts a lookup. */
  question?: { pincode: string };
  isTouched: boolean;
}

const LOOKUP_LENGTH = 6;

export function initialPincodeState({ pincode, city, state }: PincodeFieldData): PincodeState {
  const given = textIn(pincode?.value?.value);
  return {
    texts: given ? { pincode: given, city: textIn(city?.value), state: textIn(state?.value) } : {},
    errors: {},
    isPlaceCurrent: Boolean(given),
    isTouched: false,
  };
}

/** Reads a text. An empty text counts as missing. */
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
    return { ...state, isPlaceCurrent: text !== '' || former.isPlaceCurrent };
  }
  const question = hasLookup && text.length === LOOKUP_LENGTH ? { pincode: text } : undefined;
  // While the pincode is incomplete, the old city and state stay on screen.
  return question || text === ''
    ? { ...withPlace(state), question }
    : { ...state, isPlaceCurrent: false, question };
}

/** Replaces or clears the city and state, and removes their errors. */
function withPlace(state: PincodeState, place?: Place): PincodeState {
  return {
    ...state,
    texts: { pincode: state.texts.pincode, ...place },
    errors: { pincode: state.errors.pincode },
    isPlaceCurrent: place !== undefined,
    lookedUp: place,
  };
}

export function withErrors(
  state: PincodeState,
  part: AddressPart,
  messages: readonly string[] = [],
): PincodeState {
  if (messages.length === 0 && !state.errors[part]) {
    return state;
  }
  const errors = { ...state.errors, [part]: messages.length > 0 ? messages : undefined };
  return part === 'pincode' && errors.pincode
    ? withPlace({ ...state, errors })
    : { ...state, errors };
}

/**
 * Adapts the field to a new record from the server. The record's city and state belong to the
 * record's pincode, so they are ignored if the user has entered another pincode.
 */
export function withRecord(
  old: PincodeFieldData,
  data: PincodeFieldData,
  state: PincodeState,
): PincodeState {
  const { texts, lookedUp } = state;
  const before = initialPincodeState(old).texts;
  const start = initialPincodeState(data).texts;
  const isLocked = data.pincode?.value?.disabled;
  const pincode = followStart(texts.pincode, before.pincode, start.pincode, isLocked);
  const isReplaced = pincode !== texts.pincode;
  const isPincodeOfUser =
    !isReplaced && (lookedUp !== undefined || (pincode ?? '') !== (before.pincode ?? ''));

  function follow(part: 'city' | 'state') {
    if (!isPincodeOfUser) {
      // An input that never had a text was not changed by the user.
      const given = lookedUp?.[part] ?? (texts[part] === undefined ? undefined : before[part]);
      return followStart(texts[part], given, start[part], data[part]?.disabled);
    }
    // If the server disables an input now, the text that the user may have typed is replaced. An
    // input that was disabled before keeps its text.
    return data[part]?.disabled && !old[part]?.disabled
      ? (lookedUp?.[part] ?? textIn(data[part]?.value))
      : texts[part];
  }
  const next: Texts = { pincode, city: follow('city'), state: follow('state') };
  const errorsOf = (part: AddressPart, oldField?: FormFieldValue, field?: FormFieldValue) => {
    const isSame = next[part] === texts[part];
    const isFound = part !== 'pincode' && isPincodeOfUser && next[part] === lookedUp?.[part];
    return isFound
      ? undefined
      : errorsAfterRefresh(next[part], isSame ? state.errors[part] : undefined, oldField, field);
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
        isPlaceCurrent: isPincodeOfUser ? state.isPlaceCurrent : Boolean(pincode),
        lookedUp: isReplaced ? undefined : lookedUp,
        question: isReplaced ? undefined : state.question,
        isTouched: false,
      };
}

/** Takes the answer of a lookup, unless the user has changed the pincode since. */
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
 * The field's value: the texts by the names of their inputs. There is no value while a text is
 * cleared or wrong, or while the city and state belong to another pincode.
 */
export function addressIn(
  { texts, errors, isPlaceCurrent }: PincodeState,
  { pincode, city, state }: PincodeFieldData,
): Record<string, string> | undefined {
  const isCleared = Object.values(texts).includes('');
  const isWrong = Object.values(errors).some(Boolean);
  return isPlaceCurrent && !isCleared && !isWrong
    ? {
        [pincode?.value?.name ?? 'pincode']: texts.pincode ?? '',
        [city?.name ?? 'city']: texts.city ?? '',
        [state?.name ?? 'state']: texts.state ?? '',
      }
    : undefined;
}
