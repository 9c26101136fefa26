import { render, screen } from '@testing-library/react-native';
import { BACKGROUND_MESSAGE_EVENT } from '@/native/contracts/appEntries';
import { phone } from '@/native/simulated/phone';
import { services } from '@/platform/services/services';
import { HeadlessCheck } from './HeadlessCheck';
import { startProcess } from './startProcess';

test('a process without a screen draws nothing, but hands on the messages it gets', async () => {
  const takeSupportChatPush = jest.fn();
  const takeEngagementPush = jest.fn();
  services.register('takeSupportChatPush', takeSupportChatPush);
  services.register('takeEngagementPush', takeEngagementPush);
  startProcess();
  await render(<HeadlessCheck isHeadless />);
  expect(screen.toJSON()).toBeNull();

  const message = { data: { url: 'kavora://app/demo/one' } };
  phone.raise('FirebaseMessaging', BACKGROUND_MESSAGE_EVENT, undefined);
  phone.raise('FirebaseMessaging', BACKGROUND_MESSAGE_EVENT, message);
  expect(takeSupportChatPush.mock.calls).toEqual([[message.data]]);
  expect(takeEngagementPush.mock.calls).toEqual([[message.data]]);
  expect(phone.events.filter(({ type }) => type === 'communication')).toMatchObject([
    { name: 'COMMUNICATION_RECEIVED', attributes: { message } },
  ]);
});
