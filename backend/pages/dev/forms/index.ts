/*
 * Collects the sample forms under their paths, with a page that lists them and a page that shows
 * what a user last sent. One table of samples feeds both the list and the exported routes, so a
 * new form needs a single entry there.
 */
import { receivedFrom, RECEIVED_PAGE } from '../../../actions/forms.ts';
import type { PageSource } from '../../../answers/sources.ts';
import { navigate } from '../../../builders/action.ts';
import { formPage } from '../../../builders/form.ts';
import { neverCached, page } from '../../../builders/page.ts';
import { card, cardSlot, textSlot, titleSlot } from '../../../builders/widgets.ts';
import { amounts } from './amounts.ts';
import { autoLoad } from './autoLoad.ts';
import { changing } from './changing.ts';
import { choices } from './choices.ts';
import { code } from './code.ts';
import { consents } from './consents.ts';
import { dates } from './dates.ts';
import { lookups } from './lookups.ts';
import { many } from './many.ts';
import { renewed } from './renewed.ts';
import { sheets } from './sheets.ts';
import { sticky } from './sticky.ts';
import { texts } from './texts.ts';

/**
 * The path serves both as the target of the card and as the route of the page, so the two can't
 * drift apart.
 */
const samples: readonly [title: string, path: string, source: PageSource][] = [
  ['Texts', '/dev/forms/texts', texts],
  ['Amounts', '/dev/forms/amounts', amounts],
  ['Code by SMS', '/dev/forms/code', code],
  ['Consents', '/dev/forms/consents', consents],
  ['Sticky', '/dev/forms/sticky', sticky],
  ['Choices', '/dev/forms/choices', choices],
  ['Dates', '/dev/forms/dates', dates],
  ['App fields', '/dev/forms/lookups', lookups],
  ['Auto-load', '/dev/forms/auto-load', autoLoad],
  ['Changing form', '/dev/forms/changing', changing],
  ['Renewed form', '/dev/forms/renewed', renewed],
  ['Sheets', '/dev/forms/sheets', sheets],
];

/**
 * The cards are made once, when the module loads, from the titles and paths; the sources are left
 * out here.
 */
const list = formPage('Forms', [
  cardSlot(
    'forms',
    samples.map(([title, path]) => card(title, undefined, navigate(path))),
  ),
]);

/** Shows the last form that the user has sent, as it arrived here. */
const received: PageSource = {
  // Values are printed as JSON, which keeps types apart: the text 5 appears as "5" in quotes, the
  // number without them. Fields that are undefined are dropped, while null and empty strings still
  // show. The page is marked as never cached because its content changes with each form sent.
  answer: ({ user }) =>
    page(
      { pn: 'Received', pgid: 'received' },
      [
        titleSlot('Received'),
        textSlot(
          'values',
          ...Object.entries(receivedFrom(user))
            .filter(([, value]) => value !== undefined)
            .map(([name, value]) => `${name}: ${JSON.stringify(value)}`),
        ),
      ],
      { pageTitle: 'Received', ...neverCached },
    ),
};

/**
 * The form with many boxes has a route but no card in the list, since it stands outside the
 * samples.
 */
export const formPages: readonly [string, PageSource][] = [
  ['/dev/forms', list],
  [RECEIVED_PAGE, received],
  ['/dev/forms/many', many],
  ...samples.map(([, path, source]): [string, PageSource] => [path, source]),
];
