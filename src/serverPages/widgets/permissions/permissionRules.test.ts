/*
 * Checks the permission rules as plain functions: results and counted refusals go in, and a
 * verdict, a list of names or a list of events comes out. `listPermissions` prepares the input of
 * `judgeList`, while `judgeAnswer` works on bare names. The iOS case needs its own copy of the
 * module.
 */
import type { PermissionResult } from '@/native/contracts/permissions';
import type { PermissionCard } from '@/network/wire/card';
import { loadAs } from '@/testing/phoneVariants';
import { judgeAnswer, judgeList, listPermissions, reportedAnswers } from './permissionRules';

const named = (name: string) => `android.permission.${name}`;
const SMS = named('SEND_SMS');
const PHONE = named('READ_PHONE_STATE');
const NUMBERS = named('READ_PHONE_NUMBERS');

const card = (permissionType?: string, mandatory = true): { value: PermissionCard } => ({
  value: { permissionType, mandatory },
});
/**
 * The second permission is granted unless a case says otherwise, so most cases differ only in SMS.
 */
const results = (sms: PermissionResult, phone: PermissionResult = 'granted') => ({
  [SMS]: sms,
  [PHONE]: phone,
});

// The columns are the title, the results, the permissions refused too often, the expected missing
// ones and the next step. In the last case nothing mandatory is missing, yet the list stays open,
// and the widget's next tap then goes on.
test.each([
  ['with all permissions granted goes on', results('granted'), [], [], 'GO_ON'],
  ['with a missing permission stays', results('denied'), [], [SMS], 'STAY'],
  ['with a permission that could not be checked stays', results('unavailable'), [], [SMS], 'STAY'],
  [
    'with a permission that was refused too often leads to the settings',
    results('denied'),
    [SMS],
    [SMS],
    'SETTINGS',
  ],
  ['with only an optional permission missing stays', results('granted', 'denied'), [], [], 'STAY'],
] as const)('a list %s', (_, found, usedUp, missing, next) => {
  // The phone permission is optional here. Version 36 is above every limit in `firstVersions`, so
  // no card is dropped.
  const permissions = listPermissions([card('SEND_SMS'), card('READ_PHONE_STATE', false)], 36);
  expect(judgeList(permissions, found, usedUp)).toEqual({ missing, next });
});

// Unlike in an opening list, a blocked permission doesn't count as missing here until it is in
// `usedUp`.
test.each([
  ['is granted goes on', results('granted'), [], [], 'GO_ON'],
  ['is refused once stays', results('denied'), [], [SMS], 'STAY'],
  ['is refused twice leads to the settings', results('denied'), [SMS], [SMS], 'SETTINGS'],
  [
    'the system blocks before the app has counted enough refusals goes on',
    results('blocked'),
    [],
    [],
    'GO_ON',
  ],
  [
    'the system blocks after enough refusals leads to the settings',
    results('blocked'),
    [SMS],
    [SMS],
    'SETTINGS',
  ],
] as const)('a request for a permission that %s', (_, found, usedUp, missing, next) => {
  expect(judgeAnswer([SMS, PHONE], found, usedUp)).toEqual({ missing, next });
});

test('a list contains the permissions that the phone knows, each of them once', () => {
  const cards = [card('SEND_SMS'), card('READ_PHONE_NUMBERS'), card('READ_CONTACTS'), {}, null];
  // 'constructor' is inherited by every object, so a plain lookup would find something. The last
  // card names SMS a second time.
  const odd = [card(), card('constructor'), card('SEND_SMS', false)];
  const items = [...cards, ...odd] as { value: PermissionCard }[];
  const names = (version: number) => listPermissions(items, version).map(({ name }) => name);
  expect(names(26)).toEqual([SMS, NUMBERS, named('READ_CONTACTS')]);
  expect(names(25)).toEqual([SMS, named('READ_CONTACTS')]);
  // A `Map` keeps the place of the first entry but takes the later value, so SMS stays in front
  // with the item of the second card.
  expect(listPermissions(items, 26)[0]?.item).toBe(odd[2]);

  // The platform is settled when the module is loaded, so it has to be required again inside the
  // callback.
  const ios = loadAs(
    'ios',
    () => require('./permissionRules') as typeof import('./permissionRules'),
  );
  expect(ios.listPermissions(items, Infinity).map(({ name }) => name)).toEqual([
    'ios.permission.CONTACTS',
  ]);
  // Nothing is added to a request on iOS. `Infinity` passes every version limit.
  expect(ios.namesToRequest(['ios.permission.CONTACTS'], Infinity)).toEqual([
    'ios.permission.CONTACTS',
  ]);
});

// SMS is reported by the right to read, so a granted SEND_SMS with a denied READ_SMS gives 'Deny'.
// Without an answer for SEND_SMS nothing is reported, nor is a denied contact permission. In the
// last case the granted phone numbers make up for the denied phone state, and contacts are
// reported although they weren't in `asked`.
test.each([
  [[SMS], { [SMS]: 'granted', [named('READ_SMS')]: 'denied' }, ['smsPermissionClicked Deny']],
  [[SMS], { [named('READ_SMS')]: 'granted', [named('READ_CONTACTS')]: 'denied' }, []],
  [
    [SMS, PHONE],
    {
      [SMS]: 'denied',
      [PHONE]: 'denied',
      [NUMBERS]: 'granted',
      [named('READ_SMS')]: 'granted',
      [named('READ_CONTACTS')]: 'granted',
    },
    [
      'smsPermissionClicked Allow',
      'phonePermissionClicked Allow',
      'contactPermissionClicked Allow',
    ],
  ],
] as const)(
  'after it has asked for %p and the answer is %p, the app reports %p',
  (asked, answer, reports) => {
    expect(reportedAnswers(asked, answer).map(({ ck, cv }) => `${ck} ${cv}`)).toEqual(reports);
  },
);
