/*
 * Shows the things a page can do on arrival, with an index page and one sample page for each entry
 * of `sets`. A title in `sets` is the single source for a sample: it gives the card on the index,
 * the path behind that card and the title of the page. `nudgePages` pairs the paths with their
 * sources, ready to be registered as routes.
 */
import type { PageNudges } from '@/network/wire/page';
import type { PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { backButton, barIcon, navigationBar } from '../../builders/navigationBar.ts';
import { page } from '../../builders/page.ts';
import { sheetPage } from '../../builders/sheet.ts';
import { card, cardSlot, titleSlot } from '../../builders/widgets.ts';

/**
 * Shared by the index and all samples, so these pages differ in their paths but not in their
 * names.
 */
const name = { pn: 'DemoNudges', pgid: 'demo_nudges' };
/**
 * The index answers here, and the samples lie one level below.
 */
const path = '/demo/nudges';

/** Samples of what a page can do by itself when it arrives, by the titles of their cards. */
const sets: Readonly<Record<string, PageNudges>> = {
  'Message and sound': {
    TOAST: { toastMessage: 'Payment received', toastType: 'SUCCESS' },
    AUDIO: { resource: 'NPCI_TRANSACTION_AUDIO_SUCCESS' },
  },
  Sheet: {
    BOTTOMSHEET: {
      pageResponse: sheetPage(
        'Pay faster next time?',
        'Turn on UPI Lite for small payments.',
        'Not now',
      ),
      canDismissBottomSheet: true,
      action: action('DEV__SAMPLE_ANSWER', { params: { sample: 'Show a message' } }),
    },
  },
  'Store review': { INAPPREVIEW: { action: action('DEV__REVIEWED') } },
  'End of an intent': {
    INTENT_CLOSE_NUDGE: {
      closeIntentData: { Status: 'SUCCESS', txnId: 'KV2112' },
      pageTimeout: 8000,
      pageResponse: sheetPage('Payment done', 'You return to the other app in a moment.'),
    },
  },
};

/**
 * Turns "End of an intent" into `/demo/nudges/end_of_an_intent`. The cards and the routes both
 * call this, so a link cannot drift from its page. Two titles that differ only in case would get
 * the same path.
 */
const pathOf = (title: string) => `${path}/${title.toLowerCase().replaceAll(' ', '_')}`;

/**
 * The index itself has no nudges. It also tries out a navigation bar with a picture, a tag and an
 * extra icon.
 */
const nudges: PageSource = {
  open: true,
  // A card's second text lists the keys of its set, such as "TOAST, AUDIO" for "Message and
  // sound".
  answer: ({ origin }) =>
    page(
      name,
      [
        titleSlot('Nudges', 'What a page does by itself when it arrives'),
        cardSlot(
          'sets',
          Object.entries(sets).map(([title, set]) =>
            card(title, Object.keys(set).join(', '), navigate(pathOf(title))),
          ),
        ),
      ],
      {
        navigationBar: navigationBar('Nudges', {
          closeButton: backButton(origin),
          image: { value: { source: 'REFERRAL_HOMEPAGE_BUTTON' }, action: navigate('/demo/one') },
          tagValue: { text: 'Sample', textColor: '#3538CD', backgroundColor: '#EEF4FF' },
          actions: [
            barIcon(
              origin,
              'rewards/share_new.png',
              'Share this screen',
              action('CLIENT_SHARE', {
                params: { dataAction: { shareContext: { shareType: 'SCREENSHOT' } } },
              }),
            ),
          ],
        }),
      },
    ),
};

/**
 * The nudges are passed on as they are, so every answer of a sample page carries the same objects,
 * built once when the module loads.
 */
const pageWith = (title: string, pageNudges: PageNudges): PageSource => ({
  open: true,
  answer: () =>
    page(name, [titleSlot(title, 'Comes once: a copy of this page does nothing.')], {
      pageTitle: title,
      pageNudges,
    }),
});

/**
 * A new entry in `sets` gets its route here and its card on the index without further changes.
 */
export const nudgePages: readonly [string, PageSource][] = [
  [path, nudges],
  ...Object.entries(sets).map(([title, set]): [string, PageSource] => [
    pathOf(title),
    pageWith(title, set),
  ]),
];
