import type { ActionResponse, FieldAnswer } from '@/network/wire/answer';
import type { PincodeFieldData } from '@/network/wire/form';
import { textOf } from '@/platform/json';

/** The inputs of the field. A lookup of the first fills in the others. */
export type AddressPart = 'pincode' | 'city' | 'state';
type Texts = Readonly<Partial<Record<AddressPart, string>>>;

export interface PincodeState {
  /** What is shown. A text that the user has cleared is empty; one that was never given is absent. */
  texts: Texts;
  errors: Readonly<Partial<Record<AddressPart, readonly string[]>>>;
  /** Something was given, looked up or typed beside the pincode as it stands now. */
  isSettled: boolean;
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
function withPlace(state: PincodeState, place?: { city: string; state: string }): PincodeState {
  return {
    ...state,
    texts: { pincode: state.texts.pincode, ...place },
    errors: { pincode: state.errors.pincode },
    isSettled: place !== undefined,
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
