import { loadAs } from '@/testing/phoneVariants';

type Engagement = typeof import('./engagement');

test.each<[string, (engagement: Engagement) => unknown, unknown[][]]>([
  [
    'an event without its empty properties',
    ({ sendEvents }) =>
      sendEvents('PAGE_LOAD', {
        page: 'Home',
        delay: 0,
        text: '',
        no: false,
        none: null,
        nan: NaN,
      }),
    [['event', 'PAGE_LOAD', { page: 'Home' }]],
  ],
  [
    'an event that has no properties',
    ({ sendEvents }) => sendEvents('TAP'),
    [['event', 'TAP', {}]],
  ],
  [
    'only those attributes of a user that it has names for',
    ({ setUserAttributes }) =>
      setUserAttributes({ firstName: 'Asha', lastName: null, city: 'Pune', accountId: 'a' }),
    [
      ['userAttribute', 'USER_ATTRIBUTE_USER_FIRST_NAME', { value: 'Asha' }],
      ['userAttribute', 'USER_ATTRIBUTE_UNIQUE_ID', { value: 'a' }],
    ],
  ],
  ['a push token, which no log shows', (e) => e.setFCMPushToken('secret'), [['pushToken', '', {}]]],
])('the engagement service gets %s', async (_, act, expected) => {
  const { engagement, phone } = loadAs('android', () => ({
    engagement: require('./engagement') as Engagement,
    ...(require('@/native/simulated/phone') as typeof import('@/native/simulated/phone')),
  }));
  await act(engagement);
  expect(phone.events.map(({ type, name, attributes }) => [type, name, attributes])).toEqual(
    expected,
  );
  expect(JSON.stringify(phone.callLog)).not.toMatch('secret');
});
