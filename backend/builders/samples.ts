import type { SlotLayoutParams } from '@/network/wire/page';
import type { Widget } from '@/network/wire/widget';
import type { PageSource, UserVisit } from '../answers/sources.ts';
import { navigate } from './action.ts';
import { page, slot, widget } from './page.ts';
import { card, cardSlot, header } from './widgets.ts';

/** Data for several widgets of one type. The page shows each name above its widget. */
export interface Samples<Data = unknown> {
  'As usual': Data;
  [name: string]: Data;
}

/** A page that shows samples of one widget type. */
export interface WidgetEntry {
  title: string;
  /** The type of all widgets on the page. */
  type: string;
  samples: (visit: UserVisit) => Samples;
  options: EntryOptions;
}

interface EntryOptions extends Pick<Widget, 'tracking'> {
  layoutParams?: SlotLayoutParams;
  /** Adds a link and more cards below, so that people can leave the samples or scroll them away. */
  isLong?: boolean;
}

/** The layout of a slot whose widget is as wide as the screen. */
export const wide: SlotLayoutParams = { padding: '8px 0px' };

export function entry<Data>(
  type: string,
  title: string,
  samples: (visit: UserVisit) => Samples<Data>,
  options: EntryOptions = {},
): WidgetEntry {
  return { title, type, samples, options };
}

export function samplePage({ title, type, samples, options }: WidgetEntry): PageSource {
  const { tracking, layoutParams, isLong } = options;
  const name = title.replaceAll(' ', '');
  return {
    answer: (visit) =>
      page(
        { pn: name, pgid: name.toLowerCase() },
        [
          ...Object.entries(samples(visit)).flatMap(([sample, data]) => [
            slot(`${sample}, name`, widget('PAGE_TITLE', { pageTitle: header(sample) })),
            slot(sample, widget(type, data, { tracking }), layoutParams),
          ]),
          ...(isLong ? twoScreens() : []),
        ],
        { pageTitle: title },
      ),
  };
}

/**
 * A link to another page, and enough cards to fill two screens. The cards are spread over several
 * slots: if a single slot filled the screen, the widgets above it might not learn that they are
 * hidden.
 */
function twoScreens() {
  const more = ['Savings', 'Bills', 'Recharges', 'Rewards'];
  return [
    cardSlot('next', [card('Two pages', '/demo/one', navigate('/demo/one'))]),
    ...more.map((title) =>
      cardSlot(
        title,
        [1, 2, 3, 4].map((number) => card(`${title} ${number}`, 'Only here to be scrolled')),
      ),
    ),
  ];
}

export const longWord = 'an.address.that.is.much.too.long.for.any.line@kavora';
export const longTitle = `Everything that you have to know before you pay by ${longWord}`;
export const longText = `${longTitle}, for instance that your bank may need up to three working days`;
