import { render, screen } from '@testing-library/react-native';
import { phone } from '@/native/simulated/phone';
import { HeadlessCheck } from './HeadlessCheck';
import { startProcess } from './startProcess';

test('a process without a screen renders nothing, but passes on pushed messages', async () => {
  startProcess();
  await render(<HeadlessCheck isHeadless />);
  expect(screen.toJSON()).toBeNull();

  const message = { data: { url: 'kavora://app/demo/one' } };
  phone.events.length = 0;
  const { inBackground } = phone.modules.FirebaseMessaging.state;
  await inBackground?.();
  phone.answer('FreshchatSdk', 'isFreshchatNotification', true);
  await inBackground?.(message);
  expect(phone.calls('FreshchatSdk', 'handlePushNotification')).toMatchObject([
    { args: [message.data] },
  ]);
  expect(phone.events).toMatchObject([
    { service: 'MoEngage', type: 'start' },
    { service: 'MoEngage', type: 'push', attributes: message.data },
    { type: 'communication', name: 'COMMUNICATION_RECEIVED', attributes: { message } },
  ]);
});

test.each([
  ['production', []],
  ['local', ['log', 'info', 'warn', 'error']],
])('a %s build writes these levels to the console: %j', (environment, written) => {
  const heard: string[] = [];
  const original = { ...console };
  const names = ['log', 'info', 'warn', 'error'] as const;
  names.forEach((name) => Object.assign(console, { [name]: () => heard.push(name) }));
  jest.replaceProperty(process.env, 'EXPO_PUBLIC_ENVIRONMENT', environment);
  try {
    jest.isolateModules(() => {
      (require('./startProcess') as typeof import('./startProcess')).startProcess();
    });
    heard.length = 0;
    names.forEach((name) => console[name]('what the user has typed'));
    expect(heard).toEqual(written);
  } finally {
    Object.assign(console, original);
    jest.restoreAllMocks();
  }
});
