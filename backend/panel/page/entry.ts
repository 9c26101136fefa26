import type { Phone } from '../../../src/native/simulated/phone.ts';
import { button, choice, row, textField } from './dom.ts';
import type { Section } from './section.ts';

const shortcutTo = (url: string) => ({ type: 'QR_SCAN', userInfo: { url } });

/** The ways into the app from outside: how each starts it, and how it reaches the running app. */
const ways = {
  link: {
    text: 'Link',
    start: (phone: Phone, opening: string) => phone.modules.AppLinks.change({ opening }),
    arrive: (phone: Phone, url: string) => phone.raise('AppLinks', 'url', { url }),
  },
  notification: {
    text: 'Notification',
    start: (phone: Phone, url: string) =>
      phone.modules.FirebaseMessaging.change({ tapped: { data: { url } } }),
    arrive: (phone: Phone, url: string) =>
      phone.raise('FirebaseMessaging', 'notificationOpenedApp', { data: { url } }),
  },
  shortcut: {
    text: 'Shortcut',
    start: (phone: Phone, url: string) =>
      phone.modules.ReactAppShortcuts.change({ pressed: shortcutTo(url) }),
    arrive: (phone: Phone, url: string) =>
      phone.raise('ReactAppShortcuts', 'quickActionShortcut', shortcutTo(url)),
  },
};
type Way = keyof typeof ways;

/** The app that has asked for a payment by a link, and what it hears of that. */
export const askingAppSection: Section = {
  title: 'Asking app',
  shows: ({ modules: { UPIPayHandlerModule } }) => UPIPayHandlerModule.state,
  draw({ modules: { UPIPayHandlerModule } }) {
    const { pending, received } = UPIPayHandlerModule.state;
    const line = (verb: string, { result, time }: (typeof received)[number]) =>
      row(`${verb} ${new Date(time).toTimeString().slice(0, 8)}`, JSON.stringify(result));
    return [
      ...(pending ? [line('Due', pending)] : []),
      ...received.map((arrived) => line('Arrived', arrived)).reverse(),
      ...(pending || received.length > 0 ? [] : [row('Has heard of no payment')]),
    ];
  },
};

let way: Way = 'link';
let address = 'kavora://app/demo/one';

/** Opens the app as another app, a notification or a shortcut does. */
export function entrySection(restart: () => void): Section {
  const texts = Object.fromEntries(
    Object.entries(ways).map(([name, { text }]) => [name, text]),
  ) as Record<Way, string>;
  return {
    title: 'Enter the app',
    shows: () => [way, address],
    draw: (phone) => {
      const field = textField('Address; upi://pay?pa=… is a payment', address, (text) => {
        address = text;
      });
      return [
        row(
          choice('Way in', texts, way, (chosen) => {
            way = chosen;
          }),
        ),
        row(
          field,
          button('Start the app', () => {
            ways[way].start(phone, field.value);
            restart();
          }),
          button('While it runs', () => ways[way].arrive(phone, field.value)),
        ),
      ];
    },
  };
}
