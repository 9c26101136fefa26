import type { PushMessage } from '../../../src/native/contracts/push.ts';
import type { Phone } from '../../../src/native/simulated/phone.ts';
import type { PushKind, PushOrder } from '../../pushes.ts';
import { button, choice, element, row, select, textField } from './dom.ts';
import type { Section } from './section.ts';
import { backendView, CONTROL } from './steering.ts';

const receivers = { '9000000001': 'Asha', '9000000002': 'Kabir' };

const kinds: Record<PushKind, string> = {
  'Asks for money': 'Asks for money',
  'A page': 'A page',
  'Support answers': 'Support answers',
  Campaign: 'Campaign',
};

let to: keyof typeof receivers = '9000000001';
let kind: PushKind = 'Asks for money';
let url = '/demo/two';

/** Sends messages to the phone, and shows the notifications on it. */
export function pushSection(restart: () => void): Section {
  return {
    title: 'Push',
    shows: (phone) => [to, kind, url, isReceivers(phone), notificationsOn(phone)],
    draw: (phone) => [
      row(
        choice('Receiver', receivers, to, (chosen) => (to = chosen)),
        isReceivers(phone) ? '' : element('small', {}, 'Not registered on this phone'),
      ),
      row(
        select('Message', kinds, kind, (chosen) => (kind = chosen)),
        ...(kind === 'A page' ? [textField('Page', url, (text) => (url = text))] : []),
        button('Send', () => void send(phone)),
        button('New token', () => phone.renewPushToken(), 'The phone gets its messages by another'),
      ),
      ...notificationRows(phone, restart),
    ],
  };
}

const tokenOf = ({ modules }: Phone) => modules.FirebaseMessaging.state.token;
const isReceivers = (phone: Phone) => backendView().phoneOwners[tokenOf(phone)] === to;
const notificationsOn = ({ modules }: Phone) => modules.LocalNotifications.state.shown;

async function send(phone: Phone): Promise<void> {
  const order: PushOrder = { to, token: tokenOf(phone), kind, url };
  const answer = await fetch(`${CONTROL}/push`, { method: 'POST', body: JSON.stringify(order) });
  const message = (await answer.json()) as PushMessage | null;
  if (message) {
    phone.receivePush(message);
  }
}

/** The newest first. */
function notificationRows(phone: Phone, restart: () => void): HTMLElement[] {
  const rows = notificationsOn(phone)
    .toReversed()
    .flatMap((notification) => {
      const start = () => {
        phone.startFromNotification(notification);
        restart();
      };
      const { hasEnded } = phone.modules.AppStateMonitor.state;
      return [
        row(notification.title ?? ''),
        row(
          button('Open', () => (hasEnded ? start() : phone.openNotification(notification))),
          button('Open after the app has ended', start),
        ),
      ];
    });
  return rows.length > 0 ? rows : [row('No notifications')];
}
