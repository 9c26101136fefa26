import { render, screen } from '@testing-library/react-native';
import { phone } from '@/native/simulated/phone';
import { HeadlessCheck } from './HeadlessCheck';
import { startProcess } from './startProcess';

test('a process without a screen draws nothing, but hands on the messages it gets', async () => {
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
