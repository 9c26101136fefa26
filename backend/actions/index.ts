import { acknowledge } from './acknowledge.ts';
import type { ActionSource } from './ActionSource.ts';
import { login } from './login.ts';
import { logout } from './logout.ts';
import { giveSample } from './sampleAnswers.ts';

/** Every server action by its type. */
export const actionSources: ReadonlyMap<string, ActionSource> = new Map([
  ['KVLOGIN__LOGIN', login],
  ['KVLOGIN__LOGOUT', logout],
  ['KVUPI__CLIENT_GENERATE_NPCI_TOKEN', acknowledge],
  ['KVUPI__UPI_LITE_BALANCE_UPDATE', acknowledge],
  ['DEV__SAMPLE_ANSWER', giveSample],
]);
