import { randomUUID } from 'node:crypto';
import type { BackendState } from '../BackendState.ts';
import { readMobileNumber, type User } from './users.ts';

/** A message in the phone network. */
export interface Sms {
  from: string;
  to: string;
  text: string;
}

/** How the server takes the message that binds a phone. */
export type BindingMode = 'WORKS' | 'NEVER_ENDS' | 'WAITS_FOR_CODE';

/** A user's phone that is being bound to one of its SIM cards. */
interface Binding {
  user: User;
  /** One of the phone's SIM cards has the user's number: no other one will do. */
  hasOwnSim: boolean;
  /** On its way through the phone network. */
  message?: Sms;
  /** How often the phone has asked whether it is bound. */
  questions: number;
  /** The SIM card that has sent the message. */
  sim?: 'RIGHT' | 'WRONG';
  needsCode?: boolean;
  /** The phone was told that it is bound. */
  isDone?: boolean;
}

export type Bindings = Map<string, Binding>;

type BindingDesk = Pick<BackendState, 'bindings' | 'bindingMode' | 'lastSms'>;

/** The server's number, to which a phone sends the message that binds it. */
export const BINDING_RECEIVER = '9222200000';

/** How the phone recognises the code that it may have to send back. */
export const bindingCode = { code: '246810', senderId: 'VM-KAVORA' };

/** Returns the id that the message of the phone must name. */
export function beginBinding(
  { bindings }: BindingDesk,
  user: User,
  phoneNumbers: readonly unknown[],
): string {
  const id = randomUUID().slice(0, 8);
  const hasOwnSim = phoneNumbers.map(readMobileNumber).includes(user.mobileNumber);
  bindings.set(id, { user, hasOwnSim, questions: 0 });
  return id;
}

/**
 * The message arrives when the waiting phone asks for the third time, so people have time to leave
 * the app before. Seconds would not do: the app may run on another clock than the backend.
 */
export const ARRIVES_WITH_QUESTION = 3;

export function sendSms({ bindings }: Pick<BindingDesk, 'bindings'>, message: Sms): void {
  const binding = bindings.get(/^KVB (\S+)$/.exec(message.text)?.[1] ?? '');
  if (binding && readMobileNumber(message.to) === BINDING_RECEIVER) {
    binding.message = message;
  }
}

function receiveSms(desk: BindingDesk, binding: Binding, { from }: Sms): void {
  // Sample users have numbers that no SIM card has: any card binds their phones.
  const isRight = !binding.hasOwnSim || readMobileNumber(from) === binding.user.mobileNumber;
  binding.sim = isRight ? 'RIGHT' : 'WRONG';
  binding.needsCode = isRight && desk.bindingMode === 'WAITS_FOR_CODE';
  if (binding.needsCode) {
    const { code, senderId } = bindingCode;
    desk.lastSms = { senderId, text: `${code} confirms the binding of your phone to Kavora` };
  }
}

/** What a phone asks and tells while it waits to be bound. */
export interface BindingQuestion {
  id?: string;
  otp?: string;
  senderId?: string;
}

export type BindingStanding = 'WAITING' | 'BOUND' | 'WRONG_SIM';

/** How far the binding is. One that has been given up, or is another user's, waits for ever. */
export function followBinding(
  desk: BindingDesk,
  user: User,
  { id = '', otp, senderId }: BindingQuestion,
): BindingStanding {
  const binding = desk.bindings.get(id);
  if (binding?.user !== user) {
    return 'WAITING';
  }
  binding.questions += 1;
  if (binding.message && binding.questions >= ARRIVES_WITH_QUESTION) {
    receiveSms(desk, binding, binding.message);
    binding.message = undefined;
  }
  if (!binding.sim || desk.bindingMode === 'NEVER_ENDS') {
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
  return 'BOUND';
}

/** The phone has given up, perhaps before it read that it was bound. */
export function endBinding({ bindings }: BindingDesk, user: User, id: string): void {
  const binding = bindings.get(id);
  if (binding?.user === user) {
    bindings.delete(id);
    user.isUPISessionActive &&= !binding.isDone;
  }
}
