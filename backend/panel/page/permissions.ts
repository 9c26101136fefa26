import type { Phone } from '../../../src/native/simulated/phone.ts';
import { element, select } from './dom.ts';
import type { Section } from './section.ts';

/** The permissions that are always listed. Others are added once the app has asked for them. */
const names = {
  android: [
    'READ_PHONE_STATE',
    'READ_PHONE_NUMBERS',
    'SEND_SMS',
    'READ_SMS',
    'RECEIVE_SMS',
    'READ_CONTACTS',
    'CAMERA',
    'READ_MEDIA_IMAGES',
    'ACCESS_COARSE_LOCATION',
    'ACCESS_FINE_LOCATION',
    'POST_NOTIFICATIONS',
  ],
  ios: ['CONTACTS', 'CAMERA', 'PHOTO_LIBRARY', 'MEDIA_LIBRARY'],
};

const results = {
  '': 'Not asked yet',
  granted: 'Granted',
  limited: 'Limited',
  denied: 'Denied',
  blocked: 'Blocked',
  unavailable: 'Unavailable',
};

const answers = { granted: 'Allows', denied: 'Refuses', limited: 'Limits' };

export const permissionSection: Section = {
  title: 'Permissions',
  shows: (phone) => [phone.system(), phone.modules.Permissions.state],
  draw: (phone) => [
    element(
      'table',
      {},
      element('tr', {}, ...['', 'Now', 'When asked'].map((text) => element('th', {}, text))),
      ...listed(phone).map((permission) => permissionRow(phone, permission)),
    ),
  ],
};

function listed(phone: Phone): string[] {
  const prefix = `${phone.system()}.`;
  const known = names[phone.system()].map((name) => `${prefix}permission.${name}`);
  const asked = Object.keys(phone.modules.Permissions.state.results);
  return [...new Set([...known, ...asked.filter((name) => name.startsWith(prefix))])];
}

function permissionRow({ modules: { Permissions } }: Phone, permission: string): HTMLElement {
  const { state } = Permissions;
  const name = permission.replace(/^.*\./, '');
  const now = select(`${name} now`, results, state.results[permission] ?? '', (result) =>
    Permissions.change({
      results: { ...state.results, [permission]: result || undefined },
      refusals: { ...state.refusals, [permission]: 0 },
    }),
  );
  const answer = select(
    `${name} when asked`,
    answers,
    state.answers[permission] ?? 'granted',
    (choice) => Permissions.change({ answers: { ...state.answers, [permission]: choice } }),
  );
  return element(
    'tr',
    {},
    element('td', { title: permission }, name),
    element('td', {}, now),
    element('td', {}, answer),
  );
}
