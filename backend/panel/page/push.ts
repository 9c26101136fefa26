import type { PushMessage } from '../../../src/native/contracts/push.ts';
import type { Phone } from '../../../src/native/simulated/phone.ts';
import type { PushKind, PushOrder } from '../../pushes.ts';
import { backendView, CONTROL } from './backendClient.ts';
import { button, row, select, textField } from './dom.ts';
import type { Section } from './section.ts';

const kinds: Record<PushKind, string> = {
  'Asks for money': 'Asks for money',
  'A page': 'A page',
  'Support answers': 'Support answers',
  Campaign: 'Campaign',
};

let kind: PushKind = 'Asks for money';
let url = '/demo/two';

/** Sends push messages to the phone, and lists the notifications that it shows. */
export function pushSection(restart: () => void): Section {
  return {
    title: 'Push',
    shows: (phone) => [kind, url, ownerOf(phone), notificationsOn(phone)],
    draw: (phone) => [
      row(ownerOf(phone) ? `Reaches ${ownerOf(phone)}` : 'No user is registered on this phone'),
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
const ownerOf = (phone: Phone) => backendView().phoneOwners[tokenOf(phone)];
const notificationsOn = ({ modules }: Phone) => modules.LocalNotifications.state.shown;

async function send(phone: Phone): Promise<void> {
  const to = ownerOf(phone);
  if (to === undefined) {
    return;
  }
  const order: PushOrder = { to, token: tokenOf(phone), kind, url };
  const answer = await fetch(`${CONTROL}/push`, { method: 'POST', body: JSON.stringify(order) });
  const message = (await answer.json()) as PushMessage | null;
  if (message) {
    phone.receivePush(message);
  }
}

/** Lists the newest notification first. */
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
