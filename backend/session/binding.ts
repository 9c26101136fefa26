import { randomUUID } from 'node:crypto';
import type { BackendState } from '../BackendState.ts';
import { readMobileNumber, type User } from './users.ts';

/** An SMS in the phone network. */
export interface Sms {
  from: string;
  to: string;
  text: string;
}

/** How the server reacts to the SMS that binds a phone. */
export type BindingMode = 'WORKS' | 'NEVER_ENDS' | 'WAITS_FOR_CODE';

/** A user's phone that is being bound to one of its SIM cards. */
interface Binding {
  user: User;
  /**
   * Whether one of the phone's SIM cards has the user's number. If so, only that card can bind it.
   */
  hasOwnSim: boolean;
  /** The name of the chosen SIM card. An iPhone doesn't tell it. */
  simName?: string;
  /** The SMS of the phone, until the server receives it. */
  message?: Sms;
  /** How often the phone has asked whether it is bound. */
  polls: number;
  /** Whether the SMS came from the right SIM card. */
  sim?: 'RIGHT' | 'WRONG';

  /** The phone has to send a code back before it is bound. */
  needsCode?: boolean;
  /** The phone has been told that it is bound. */
  isDone?: boolean;
}

export type Bindings = Map<string, Binding>;

type BindingState = Pick<BackendState, 'bindings' | 'bindingMode' | 'lastSms'>;

/** The server's number, to which a phone sends its binding SMS. */
export const BINDING_RECEIVER = '9222200000';

/** The code that the phone may have to send back, and the sender by which it recognises the SMS. */
export const bindingCode = { code: '246810', senderId: 'VM-KAVORA' };

/** Starts to bind a phone. Returns the id that the phone's SMS must contain. */
export function beginBinding(
  { bindings }: BindingState,
  user: User,
  phoneNumbers: readonly unknown[],
  simName?: string,
): string {
  const id = randomUUID().slice(0, 8);
  const hasOwnSim = phoneNumbers.map(readMobileNumber).includes(user.mobileNumber);
  bindings.set(id, { user, hasOwnSim, simName, polls: 0 });
  return id;
}

/**
 * The SMS arrives when the waiting phone asks for the third time, so that people have time to leave
 * the app before that. A delay in seconds wouldn't work, because the app may run on another clock
 * than the backend.
 */
export const POLLS_UNTIL_SMS_ARRIVES = 3;

export function sendSms({ bindings }: Pick<BindingState, 'bindings'>, message: Sms): void {
  const binding = bindings.get(/^KVB (\S+)$/.exec(message.text)?.[1] ?? '');
  if (binding && readMobileNumber(message.to) === BINDING_RECEIVER) {
    binding.message = message;
  }
}

function receiveSms(state: BindingState, binding: Binding, { from }: Sms): void {
  const isRight = !binding.hasOwnSim || readMobileNumber(from) === binding.user.mobileNumber;
  binding.sim = isRight ? 'RIGHT' : 'WRONG';
  binding.needsCode = isRight && state.bindingMode === 'WAITS_FOR_CODE';
  if (binding.needsCode) {
    const { code, senderId } = bindingCode;
    state.lastSms = { senderId, text: `${code} confirms the binding of your phone to Kavora` };
  }
}

/** The data that a phone sends each time it asks whether it is bound. */
export interface BindingPoll {
  id?: string;
  otp?: string;
  senderId?: string;
}

export type BindingStatus = 'WAITING' | 'BOUND' | 'WRONG_SIM';

/**
 * Returns how far the binding is. If it was cancelled or belongs to another user, the answer is
 * always "WAITING".
 */
export function pollBinding(
  state: BindingState,
  user: User,
  { id = '', otp, senderId }: BindingPoll,
): BindingStatus {
  const binding = state.bindings.get(id);
  if (binding?.user !== user) {
    return 'WAITING';
  }
  binding.polls += 1;
  if (binding.message && binding.polls >= POLLS_UNTIL_SMS_ARRIVES) {
    receiveSms(state, binding, binding.message);
    binding.message = undefined;
  }
  if (!binding.sim || state.bindingMode === 'NEVER_ENDS') {
    return 'WAITING';
  }
  if (binding.sim === 'WRONG') {
    return 'WRONG_SIM';
  }
  const { code, senderId: sender } = bindingCode;
  if (binding.needsCode && (otp !== code || senderId !== sender)) {
    return 'WAITING';
  }
  binding.isDone = true;
  user.isUPISessionActive = true;
  user.simName = binding.simName;
  return 'BOUND';
}

/**
 * The phone has stopped waiting, perhaps without knowing that it was bound. In that case it is
 * bound no longer.
 */
export function cancelBinding({ bindings }: BindingState, user: User, id: string): void {
  const binding = bindings.get(id);
  if (binding?.user === user) {
    bindings.delete(id);
    user.isUPISessionActive &&= !binding.isDone;
  }
}
