import type { ActionSource } from '../answers/sources.ts';
import { openPage } from '../builders/answer.ts';
import type { User } from '../session/users.ts';

export const RECEIVED_PAGE = '/dev/forms/received';

/**
 * The last form that each user has sent. Forms may contain a code, so they are stored nowhere else.
 */
const received = new WeakMap<User, Record<string, unknown>>();

export const receivedFrom = (user: User) => received.get(user) ?? {};

/**
 * Accepts a form unless one of its values is refused, and opens a page that shows what has arrived.
 */
const takeForm: ActionSource = {
  answer: ({ user, params }) => {
    const { formKey, formData, consent, consentData } = params;
    const refused = refusalOf((formData ?? {}) as FormData);
    if (refused) {
      const [name] = Object.keys(refused);
      return {
        actionSuccess: false,
        actionResponseContext: {
          type: 'LOGIN_VERIFY_V2',
          errorMap: refused,
          tracking: { ck: name },
        },
      };
    }
    received.set(user, { formKey, formData, consent, consentData });
    return openPage(RECEIVED_PAGE);
  },
};

type FormData = Record<string, unknown> & { otp?: { otp?: string } };

function refusalOf({ name, otp }: FormData): Record<string, string> | undefined {
  if (name === 'refuse') {
    return { name: 'The server refuses this name' };
  }
  return otp && otp.otp !== '1234' ? { otp: 'Incorrect OTP' } : undefined;
}

/** The SMS itself is sent from the panel. The answer is slow enough for the loader to be seen. */
const sendCode: ActionSource = { answer: () => ({ actionSuccess: true }), delay: 1000 };

const places = new Map([
  ['110001', { city: 'New Delhi', state: 'Delhi' }],
  ['400001', { city: 'Mumbai', state: 'Maharashtra' }],
  ['560001', { city: 'Bengaluru', state: 'Karnataka' }],
]);

/** The answer is slow enough for the user to go on typing in the meantime. */
const findPlace: ActionSource = {
  delay: 1000,
  answer: ({ params }) => {
    const actionResponseContext = places.get(String(params.pincode));
    return actionResponseContext
      ? { actionSuccess: true, actionResponseContext }
      : { actionSuccess: false, errorMessage: 'No such pincode' };
  },
};

const banks = [
  'Bank of Baroda',
  'Bank of India',
  'Canara Bank',
  'HDFC Bank',
  'State Bank of India',
];

const findBanks: ActionSource = {
  delay: 1000,
  answer: ({ params }) => {
    const prefix = String(params.prefix).toLowerCase();
    const suggestions = banks
      .map((title, index) => ({ id: `bank-${index + 1}`, title }))
      .filter(({ title }) => title.toLowerCase().includes(prefix));
    return { actionSuccess: true, actionResponseContext: { suggestions } };
  },
};

/** The actions of the sample forms and their fields. */
export const formActions: readonly [string, ActionSource][] = [
  ['DEV__FORM', takeForm],
  ['DEV__SEND_CODE', sendCode],
  ['DEV__PINCODE', findPlace],
  ['DEV__BANKS', findBanks],
];
