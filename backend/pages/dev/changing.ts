/*
 * Builds two pages whose content differs with every fetch, from counts kept for each user.
 * `visitsOf` finds or creates the user's record, an answer raises its count there, and the texts
 * take on the new number. `remind` changes the same record but sends no page, so the switch takes
 * its new state from the next answer of `changing`. The records live in memory only and are gone
 * when the process ends.
 */
import type { ToggleCard } from '@/network/wire/card';
import type { CarouselWidgetData } from '@/network/wire/carousel';
import type { PageData, Slot } from '@/network/wire/page';
import type { SearchWidgetData } from '@/network/wire/search';
import type { CardWidgetData } from '@/network/wire/showcase';
import type { DateRangeData, TabViewData } from '@/network/wire/widget';
import type { ActionSource, PageSource } from '../../answers/sources.ts';
import { action, navigate } from '../../builders/action.ts';
import { banner, film } from '../../builders/banners.ts';
import { alwaysFetched, page, slot, widget } from '../../builders/page.ts';
import { wide } from '../../builders/samples.ts';
import { sheetPage } from '../../builders/sheet.ts';
import { button, card, cardSlot, header, richText, titleSlot } from '../../builders/widgets.ts';
import type { User } from '../../session/users.ts';
import { announcement } from './widgets/phone.ts';

export const CHANGING_PAGE = '/dev/changing';
export const CHANGING_TABS = '/dev/changing/tabs';

/**
 * In milliseconds, like `Date.now()`, so the two can be added.
 */
const MINUTE = 60_000;

interface Visits {
  /** How often the page was fetched. */
  answers: number;
  /** How often the page with the tabs was fetched. */
  tabAnswers: number;
  /**
   * The state of the switch, which `remind` flips and `reminderSwitch` shows.
   */
  isReminded: boolean;
  /**
   * A time in milliseconds, set once when the record is made. Later answers don't move it, unlike
   * the end of the countdown.
   */
  saleEnds: number;
}

/**
 * The key is the user object itself, not an id. The map doesn't keep that object alive, and
 * another object for the same person would start again from zero.
 */
const visits = new WeakMap<User, Visits>();

function visitsOf(user: User): Visits {
  const known = visits.get(user);
  // Callers get the stored object and not a copy, so what they change in it is there for the next
  // request. Setting a known record again changes nothing.
  const found = known ?? {
    answers: 0,
    tabAnswers: 0,
    isReminded: false,
    saleEnds: Date.now() + 30 * MINUTE,
  };
  visits.set(user, found);
  return found;
}

/**
 * A page with one of each view that remembers something. Its content changes with every fetch: each
 * text ends in the number of the answer, and the calendar has other limits. With the query "sheet",
 * the page also opens a sheet.
 */
export const changing: PageSource = {
  answer: ({ origin, user, query }) => {
    const seen = visitsOf(user);
    // Raised before anything reads it, so the first answer has the number 1.
    seen.answers += 1;
    const { answers } = seen;
    const numbered = (text: string) => `${text} ${answers}`;
    // The countdown of the first answer ends 60 + 30 = 90 minutes from now, that of the second 150
    // minutes. The sale gets its fixed end and the time left until then, which shrinks from fetch
    // to fetch.
    const slots = [
      titleSlot(numbered('Answer')),
      search(answers),
      reminderSwitch(seen),
      // Each answer extends the offer by an hour.
      countdown(Date.now() + answers * 60 * MINUTE + 30 * MINUTE),
      tabs(numbered),
      cardSlot('group', [card(numbered('Savings account'))], {
        header: header(numbered('Accounts'), { collapsible: true, collapsed: true }),
      }),
      slot(
        'sale',
        widget(
          'PRODUCT_ANNOUNCEMENT',
          announcement(origin, seen.saleEnds, seen.saleEnds - Date.now()),
        ),
      ),
      slot('steps', widget('RICH_CAROUSEL', steppingOffers(origin, numbered)), wide),
      slot('offers', widget('RICH_CAROUSEL', offers(origin, numbered)), wide),
      films(origin, numbered),
      slot('calendar', widget('DATE_RANGE_PICKER', calendar(answers))),
      cardSlot('end', [card(numbered('End'), undefined, navigate('/demo/two'))]),
    ];
    // `has` needs only the name, so `?sheet` without a value is enough. Without it, the expression
    // is `false`, and spreading that adds nothing.
    return page({ pn: 'DevChanging', pgid: 'dev_changing' }, slots, {
      pageTitle: 'Changing page',
      ...alwaysFetched,
      ...(query.has('sheet') && sheet),
    });
  },
};

/**
 * Appends the number of the current answer: in the third, "End" becomes "End 3". `changing` makes
 * one such function per answer and hands it on, so all its texts agree.
 */
type Numbered = (text: string) => string;

function search(answers: number): Slot {
  // The first two names stay, and the last changes: the third answer has "Bank 3" and no longer
  // "Bank 2".
  const names = ['Axis Bank', 'Kotak Bank', `Bank ${answers}`];
  const data: SearchWidgetData = {
    searchBar: { value: { searchHint: { text: 'Name of your bank' } } },
    dataProviders: [
      {
        type: 'PRE_FETCHED',
        searchValues: names.map((name) => ({
          type: 'PrimitiveCard',
          title: { value: richText(name) },
        })),
      },
    ],
  };
  return slot('search', widget('SEARCH_WIDGET', data, { viewType: 'EXPANDED' }));
}

/**
 * The switch starts from the stored state, so a newly fetched page agrees with the taps that
 * `remind` has carried out.
 */
function reminderSwitch({ answers, isReminded }: Visits): Slot {
  const value: ToggleCard = {
    type: 'RichCard',
    viewType: 'TOGGLE_CARD',
    title: { value: richText('Reminders') },
    description: { value: richText(`Answer ${answers}`) },
    toggleButton: {
      selected: { fallbackValue: isReminded },
      selectedContentValue: { value: { disabled: false }, action: action('DEV__REMIND') },
    },
  };
  return slot('switch', widget<CardWidgetData>('CARD_WIDGET', { card: { value } }));
}

/** Carries out a tap on the page's switch. The next answer then shows the switch as it is now. */
export const remind: ActionSource = {
  answer: ({ user }) => {
    // The action doesn't say which state is wanted, so each request flips the stored one, and two
    // requests bring back the first state.
    const seen = visitsOf(user);
    seen.isReminded = !seen.isReminded;
    return { actionSuccess: true };
  },
};

/**
 * `endTime` is a point in time in milliseconds, not a duration.
 */
function countdown(endTime: number): Slot {
  const data: CardWidgetData = {
    card: card('Gold offer', undefined, undefined, {
      body: [{ title: richText('Only for'), timer: { endTime } }],
    }),
  };
  return slot('countdown', widget('CARD_WIDGET', data));
}

/** The slot that holds the tabs already has side margins, so the slots inside have none. */
const flush = { padding: '8px 0px' };

/**
 * The titles of the tabs stay the same between answers, and only the cards inside change.
 * `layoutParams` must follow the spread to replace those of the inner slot.
 */
function tabs(numbered: Numbered): Slot {
  return {
    slotType: 'TABS_SLOT',
    elementId: 'tabs',
    layoutParams: { padding: '8px 20px' },
    tabs: ['Received', 'Sent'].map((tabTitle) => ({
      tabValue: { tabTitle },
      slots: [
        { ...cardSlot(tabTitle, [card(numbered(`${tabTitle} in answer`))]), layoutParams: flush },
      ],
    })),
  };
}

/**
 * The text is both the title and the alternate text of the picture, so both change with the
 * answer, while `number` keeps the same banner.
 */
const offer = (origin: string, number: number, text: string) => ({
  value: {
    primaryImage: banner(origin, number, { alternateText: text }),
    componentTitle: richText(text),
  },
  action: navigate('/demo/two'),
});

/**
 * Shows the same three banners as `offers`, but scrolls by itself and without an end.
 */
const steppingOffers = (origin: string, numbered: Numbered): CarouselWidgetData => ({
  carouselBehaviour: 'MULTI_BANNER',
  carouselScrollType: 'AUTO',
  infiniteScrollable: true,
  timer: 2000,
  renderableComponents: [1, 2, 3].map((number) =>
    offer(origin, number, numbered(`Step ${number} in answer`)),
  ),
});

const offers = (origin: string, numbered: Numbered): CarouselWidgetData => ({
  carouselScrollType: 'SNAP',
  renderableComponents: [1, 2, 3].map((number) =>
    offer(origin, number, numbered(`Offer ${number} in answer`)),
  ),
});

/** The only slot without an `elementId`, so the app recognises it by its position. */
function films(origin: string, numbered: Numbered): Slot {
  // The spread at the end must come before `elementId: undefined`, or the id from `slot` would
  // return. Because the position identifies this slot, adding or removing one above it in
  // `changing` makes it a different slot to the app.
  const data: CarouselWidgetData = {
    carouselScrollType: 'VIDEO_SNAP',
    renderableComponents: [1, 2].map((number) => ({
      value: {
        videoSrc: film(origin, number),
        thumbnail: banner(origin, number),
        aspectRatio: '1.78',
        overlayTitle: { text: numbered(`Film ${number} in answer`), style: { color: '#FFFFFF' } },
      },
    })),
  };
  return { ...slot('', widget('RICH_CAROUSEL', data), wide), elementId: undefined };
}

function calendar(answers: number): DateRangeData {
  // The remainder runs from 0 to 5, so the first month goes round from January to June and stays
  // before the last day in November. Answer 1 gives "02", answer 5 "06" and answer 6 "01" again.
  // Answer 3 therefore allows 2026-04-01 to 2026-11-29. `padStart` keeps the month at two digits,
  // as the date format needs.
  const firstMonth = String(1 + (answers % 6)).padStart(2, '0');
  return {
    minValue: `2026-${firstMonth}-01`,
    // In every second answer, the last day is 29 instead of 30 November.
    maxValue: `2026-11-${30 - (answers % 2)}`,
    buttonList: [
      button('Download', action('DEV__STATEMENT', { params: { file: 'PDF', stay: true } })),
    ],
  };
}

/**
 * The same for every answer, so it is built once; `changing` spreads it into the page only on
 * request.
 */
const sheet: PageData = {
  pageNudges: {
    BOTTOMSHEET: {
      pageResponse: sheetPage('Pay faster next time?', 'Turn on UPI Lite.', 'Not now'),
      canDismissBottomSheet: true,
    },
  },
};

/** A page for the tab view, whose tabs get other titles with every fetch. */
export const changingTabs: PageSource = {
  answer: ({ user }) => {
    const seen = visitsOf(user);
    // This page has a count of its own, so fetching the page behind its first tab doesn't change
    // the titles here.
    seen.tabAnswers += 1;
    const tab = (title: string, url: string) => ({
      value: { displayText: `${title} ${seen.tabAnswers}` },
      action: navigate(url),
    });
    // Only the titles change; the address behind each tab stays the same.
    const data: TabViewData = {
      renderableComponents: [tab('Changing', CHANGING_PAGE), tab('Bills', '/demo/one')],
    };
    return page(
      { pn: 'DevChangingTabs', pgid: 'dev_changing_tabs' },
      [slot('tabs', widget('TABS', data))],
      { pageTitle: 'Changing tabs', ...alwaysFetched },
    );
  },
};
