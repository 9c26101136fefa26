import type { Phone } from '../../../src/native/simulated/phone.ts';

const shortcutTo = (url: string) => ({ type: 'QR_SCAN', userInfo: { url } });

/**
 * The ways to open the app from outside. `start` prepares the phone for a new start of the app, and
 * `arrive` reaches the app while it runs.
 */
export const entryWays = {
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
export type EntryWay = keyof typeof entryWays;
