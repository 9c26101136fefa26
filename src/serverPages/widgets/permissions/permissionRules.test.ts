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
const results = (sms: PermissionResult, phone: PermissionResult = 'granted') => ({
  [SMS]: sms,
  [PHONE]: phone,
});

test.each([
  ['everything granted', results('granted'), [], [], 'GO_ON'],
  ['one missing', results('denied'), [], [SMS], 'STAY'],
  ['one that could not be checked', results('unavailable'), [], [SMS], 'STAY'],
  ['one refused too often', results('denied'), [SMS], [SMS], 'SETTINGS'],
  ['only an optional one missing', results('granted', 'denied'), [], [], 'STAY'],
] as const)('a list with %s', (_, found, usedUp, missing, next) => {
  const permissions = listPermissions([card('SEND_SMS'), card('READ_PHONE_STATE', false)], 36);
  expect(judgeList(permissions, found, usedUp)).toEqual({ missing, next });
});

test.each([
  ['granted', results('granted'), [], [], 'GO_ON'],
  ['refused once', results('denied'), [], [SMS], 'STAY'],
  ['refused twice', results('denied'), [SMS], [SMS], 'SETTINGS'],
  ['blocked before the app has counted enough', results('blocked'), [], [], 'GO_ON'],
  ['blocked for good', results('blocked'), [SMS], [SMS], 'SETTINGS'],
] as const)('what was asked for is %s', (_, found, usedUp, missing, next) => {
  expect(judgeAnswer([SMS, PHONE], found, usedUp)).toEqual({ missing, next });
});

test('a list holds what the phone knows, each permission once', () => {
  const cards = [card('SEND_SMS'), card('READ_PHONE_NUMBERS'), card('READ_CONTACTS'), {}, null];
  const odd = [card(), card('constructor'), card('SEND_SMS', false)];
  const items = [...cards, ...odd] as { value: PermissionCard }[];
  const names = (version: number) => listPermissions(items, version).map(({ name }) => name);
  expect(names(26)).toEqual([SMS, NUMBERS, named('READ_CONTACTS')]);
  expect(names(25)).toEqual([SMS, named('READ_CONTACTS')]);
  expect(listPermissions(items, 26)[0]?.item).toBe(odd[2]);

  const ios = loadAs(
    'ios',
    () => require('./permissionRules') as typeof import('./permissionRules'),
  );
  expect(ios.listPermissions(items, Infinity).map(({ name }) => name)).toEqual([
    'ios.permission.CONTACTS',
  ]);
  expect(ios.namesToRequest(['ios.permission.CONTACTS'], Infinity)).toEqual([
    'ios.permission.CONTACTS',
  ]);
});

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
] as const)('asked for %p and answered %p, the app reports %p', (asked, answer, reports) => {
  expect(reportedAnswers(asked, answer).map(({ ck, cv }) => `${ck} ${cv}`)).toEqual(reports);
});
