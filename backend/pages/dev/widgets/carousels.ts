/*
 * Provides sample carousels, all of one widget type and told apart by title and settings.
 * `pictureCarousel` turns banner numbers and settings into a whole set of samples, while the
 * gauges and the films are written out because their items have other fields. Settings and items
 * are kept apart throughout, so that the same behaviour can be shown with usual, incomplete and
 * missing items. Pictures and films need the origin of the visit, so the samples are built anew
 * for each one.
 */
import type {
  AnimatedProgressBarData,
  CarouselItem,
  CarouselWidgetData,
  PictureItemValue,
  ProgressItemValue,
} from '@/network/wire/carousel';
import type { UserVisit } from '../../../answers/sources.ts';
import { action, navigate } from '../../../builders/action.ts';
import { banner, film } from '../../../builders/banners.ts';
import {
  entry,
  longText,
  longTitle,
  wide,
  type Samples,
  type WidgetEntry,
} from '../../../builders/samples.ts';
import { button, richText } from '../../../builders/widgets.ts';

const open = navigate('/demo/two');

/**
 * Without the items, because the same settings are wrapped around a different list for each
 * sample.
 */
type Settings = Omit<CarouselWidgetData, 'renderableComponents'>;

interface PictureOptions {
  /**
   * Applied to every sample of the carousel, including the empty one and those from `more`.
   */
  settings: Settings;
  /** Returns further fields of an item, beside its picture. */
  look?: (origin: string, number: number, text: string) => PictureItemValue;
  /** The names of further samples, each with the numbers of its pictures. */
  more?: Record<string, readonly number[]>;
}

/**
 * Takes the place of sharing in a stack. The nudge text is what the user reads, and `ASHA50` is
 * what lands on the clipboard.
 */
const copy = action('CLIENT_COPY_TO_CLIPBOARD', {
  params: { clipboardText: 'ASHA50', clipboardNudgeText: 'Offer code copied' },
});

/**
 * A carousel of offers. A tap on the second offer shares it, and a tap on any other opens it. A
 * stack can't share, so there the second offer copies a code.
 */
function pictureCarousel(
  title: string,
  numbers: readonly number[],
  { settings, look, more = {} }: PictureOptions,
): WidgetEntry {
  const samples = ({ origin }: UserVisit): Samples<CarouselWidgetData> => {
    // The fields from `look` come after the picture, so a `look` that returned its own
    // `primaryImage` would replace it. Without `look`, the spread of `undefined` adds nothing.
    // `text` serves as the alternate text and is also passed to `look`, which can show it as a
    // title.
    const offer = (number: number, text = `Offer ${number}`): CarouselItem => ({
      value: {
        primaryImage: banner(origin, number, { alternateText: text }),
        ...look?.(origin, number, text),
      },
      action: open,
    });
    const withItems = (renderableComponents: CarouselItem[]): CarouselWidgetData => ({
      ...settings,
      renderableComponents,
    });
    // The cast promises at least one number, which the parameter's type doesn't enforce, so
    // callers must not pass an empty list. With [1, 2, 3], `first` is 1 and `others` is [2, 3]:
    // offer 1 opens, offer 2 shares or copies, and offer 3 comes from `others.slice(1)`. With [1,
    // 2] that last part is empty and two offers remain.
    const [first, ...others] = numbers as [number, ...number[]];
    // The shared picture is banner 12, whichever offer was tapped.
    const shareContext = { image: banner(origin, 12), text: { text: 'Look' } };
    const share = action('CLIENT_SHARE', { params: { dataAction: { shareContext } } });
    // For the second offer, the `action` written after the spread replaces the one that opens a
    // page. If there is only one number, `others[0] ?? first` repeats it, so the usual sample
    // still has two items. Samples from `more` are spread last: `{ 'A single one': [1] }` adds a
    // sample with just offer 1, and a name that is already taken would replace the earlier sample.
    return {
      'As usual': withItems([
        offer(first),
        settings.carouselBehaviour === 'STACK'
          ? { ...offer(others[0] ?? first, 'Copy this offer'), action: copy }
          : { ...offer(others[0] ?? first, 'Share this offer'), action: share },
        ...others.slice(1).map((number) => offer(number)),
      ]),
      'Long texts': withItems(numbers.map((number) => offer(number, longTitle))),
      'Fields missing': withItems([
        { value: { primaryImage: banner(origin, first, { alternateText: undefined }) } },
        { value: { componentTitle: richText('Without a picture') }, action: open },
        {},
      ]),
      Empty: withItems([]),
      ...Object.fromEntries(
        Object.entries(more).map(([name, only]) => [
          name,
          withItems(only.map((number) => offer(number))),
        ]),
      ),
    };
  };
  // The type is the same for every carousel, so the title has to be unique: the path of the sample
  // page is derived from it.
  return entry('RICH_CAROUSEL', title, samples, { layoutParams: wide });
}

/**
 * The number and its texts are independent fields, so a new `currentValue` also needs a new
 * `title`, and new limits need new strings. Here 750 lies 450 into a range of 600, which is three
 * quarters of the way.
 */
export const gauge: AnimatedProgressBarData = {
  asset: 'PROGRESS_BLUE',
  minValue: 300,
  maxValue: 900,
  currentValue: 750,
  minValueString: richText('300'),
  maxValueString: richText('900'),
  title: richText('750', { style: { fontSize: 40, lineHeight: 48 } }),
  description: richText('Very good', { style: { fontSize: 14, lineHeight: 20 } }),
};

/** An item with a gauge. Its button moves the carousel to the next item. */
const gaugeCard = (value: ProgressItemValue = {}): CarouselItem => ({
  value: {
    viewType: 'PROGRESS_WIDGET',
    title: richText('Your score'),
    description: richText('Updated today'),
    progress: gauge,
    submitButton: { button: button('Next', action('CLIENT_CAROUSEL_NEXT_ITEM')) },
    tagValue: { text: 'New', textStyle: { color: '#027A48' } },
    subText: richText('12 points more'),
    ...value,
  },
});

const parallax = entry<CarouselWidgetData>(
  'RICH_CAROUSEL',
  'Parallax',
  ({ origin }) => {
    // Shared by all the samples below, so that even the empty carousel is asked to loop and to
    // play by itself.
    const settings: Settings = {
      carouselBehaviour: 'GLIDE_DECK',
      autoPlay: true,
      autoPlayInterval: 5000,
      loop: true,
      stopAutoScrollOnInteraction: true,
    };
    // A finished item, not a builder. "Pictures alone" repeats this one object three times, so its
    // items can't be told apart by their content.
    const picture = { value: { primaryImage: banner(origin, 11) }, action: open };
    // Used where rich text is expected; the tag takes the plain `longTitle` instead. The long
    // gauge is copied at both levels, so only the text of its description changes, its style
    // stays, and the exported `gauge` isn't altered.
    const long = richText(longTitle);
    return {
      'As usual': {
        ...settings,
        renderableComponents: [
          gaugeCard(),
          picture,
          gaugeCard({ title: richText('Your next score') }),
        ],
      },
      'Pictures alone': { ...settings, renderableComponents: [picture, picture, picture] },
      'Long texts': {
        ...settings,
        renderableComponents: [
          gaugeCard({
            title: long,
            description: long,
            tagValue: { text: longTitle },
            subText: long,
            progress: { ...gauge, description: { ...gauge.description, text: longTitle } },
          }),
          picture,
        ],
      },
      'Fields missing': {
        ...settings,
        renderableComponents: [{ value: { viewType: 'PROGRESS_WIDGET' } }, {}, picture],
      },
      Empty: { ...settings, renderableComponents: [] },
    };
  },
  { layoutParams: wide },
);

/**
 * Films and banners are numbered from 1, hence `index + 1`: the first text goes with film 1 and
 * banner 1. The third item carries the long text, so the usual sample also shows how an overlay
 * title wraps. The aspect ratio is a string here and a number in the next entry, which covers both
 * forms.
 */
const films = entry<CarouselWidgetData>(
  'RICH_CAROUSEL',
  'Films',
  ({ origin }) => ({
    'As usual': {
      carouselScrollType: 'VIDEO_SNAP',
      renderableComponents: ['Pay by scan', 'Split a bill', longText].map((text, index) => ({
        value: {
          videoSrc: film(origin, index + 1),
          thumbnail: banner(origin, index + 1),
          aspectRatio: '1.78',
          showShadow: true,
          overlayTitle: { text, style: { color: '#FFFFFF', fontSize: 20, lineHeight: 26 } },
        },
      })),
    },
  }),
  { layoutParams: wide, isLong: true },
);

const filmsOfOtherShapes = entry<CarouselWidgetData>(
  'RICH_CAROUSEL',
  'Films of other shapes',
  ({ origin }) => {
    // Both samples snap like the entry above, but their items vary in shape: a square film on 0.9
    // of the window's width stands beside a wide one. The incomplete items are a thumbnail without
    // a film, an item with nothing, and a film without a ratio.
    const carouselScrollType = 'VIDEO_SNAP';
    const [first, second] = [film(origin, 1), film(origin, 2)];
    return {
      'As usual': {
        carouselScrollType,
        renderableComponents: [
          { value: { videoSrc: first, aspectRatio: 1, windowWidthPercentage: 0.9 } },
          { value: { videoSrc: second, aspectRatio: 1.78 } },
        ],
      },
      'Fields missing': {
        carouselScrollType,
        renderableComponents: [
          { value: { thumbnail: banner(origin, 1) } },
          {},
          { value: { videoSrc: second } },
        ],
      },
    };
  },
  { layoutParams: wide },
);

/**
 * The order counts beyond the menu. The page with all widgets takes three entries of each type,
 * starting with the first, so of the carousels it shows "Plain", "Deck" and "Left-aligned". Moving
 * another entry to the front changes what that page contains.
 */
export const carousels: readonly WidgetEntry[] = [
  pictureCarousel('Plain', [1, 2, 3], {
    settings: { carouselScrollType: 'AUTO' },
    // Adding 9 keeps the second picture different from the main one: offers 1 to 3 get banners 10
    // to 12.
    look: (origin, number, text) => ({
      componentTitle: richText(text),
      bannerImage: banner(origin, 9 + number, { height: 72 }),
    }),
  }),
  pictureCarousel('Deck', [4, 5, 6], {
    settings: { carouselBehaviour: 'ANIMATED_GLIDE_DECK' },
  }),
  pictureCarousel('Left-aligned', [1, 2, 3], { settings: { carouselScrollType: 'SNAP' } }),
  pictureCarousel('Multiple with AUTO', [7, 8, 9], {
    settings: { carouselBehaviour: 'MULTIPLE', carouselScrollType: 'AUTO', gap: 16 },
  }),
  pictureCarousel('Multiple without AUTO', [7, 8, 9], {
    settings: {
      carouselBehaviour: 'MULTIPLE',
      gap: 16,
      containerStyle: { marginLeft: 16, marginRight: 16 },
    },
  }),
  pictureCarousel('Banners', [1, 2, 3], {
    settings: {
      carouselBehaviour: 'MULTI_BANNER',
      carouselScrollType: 'AUTO',
      infiniteScrollable: true,
      timer: 4000,
    },
    more: { 'A single one': [1] },
  }),
  pictureCarousel('Stack', [1, 2, 3], {
    settings: {
      carouselBehaviour: 'STACK',
      containerStyle: { height: 220, marginLeft: 16, marginRight: 16 },
    },
    // The same shift to banners 10 to 12 as in the plain carousel, but in a small fixed size and
    // with a white title.
    look: (origin, number, text) => ({
      componentTitle: richText(text, { style: { color: '#FFFFFF' } }),
      bannerImage: banner(origin, 9 + number, { width: 64, height: 32 }),
    }),
    more: { 'A single one': [1] },
  }),
  pictureCarousel('Stack without a style', [1, 2], { settings: { carouselBehaviour: 'STACK' } }),
  parallax,
  films,
  filmsOfOtherShapes,
];
