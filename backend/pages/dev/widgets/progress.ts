/*
 * Supplies sample data for two kinds of stepper, a gauge and a credit score. Both steppers draw on
 * the same `steps` table: the first turns it into plain texts through `application`, the second
 * into cards. The gauge samples vary a gauge that comes from the carousel samples. The credit
 * score is the only one with memory: it counts per user how often its samples were built, and its
 * usual score changes with that count.
 */
import type { AnimatedProgressBarData } from '@/network/wire/carousel';
import type {
  CreditScoreData,
  StepperStepData,
  StepperWidgetData,
  StepperWidgetV2Data,
} from '@/network/wire/progress';
import { navigate } from '../../../builders/action.ts';
import { entry, longText, longTitle, type WidgetEntry } from '../../../builders/samples.ts';
import { card, cardList, picture, richText } from '../../../builders/widgets.ts';
import type { User } from '../../../session/users.ts';
import { gauge } from './carousels.ts';

const open = navigate('/demo/two');

/**
 * The order here is the order on the screen. Both steppers read the pairs by position, and the
 * second string becomes a subtitle in one and a card description in the other.
 */
const steps: readonly (readonly [title: string, subTitle: string])[] = [
  ['Applied', 'On 2 December'],
  ['Checked', 'On 3 December'],
  ['Approved', 'On 4 December'],
  ['Card made', 'Takes two days'],
  ['Card sent', 'Takes a week'],
];

/** A stepper whose first two steps are done. */
function application(
  texts: typeof steps,
  step: Omit<StepperStepData, 'imageTextData' | 'showCompleted'> = {},
): StepperWidgetData {
  // The steps at index 0 and 1 count as done, so three texts give two finished steps and an open
  // one. The fields of `step` are spread last and apply to every step alike. Its type leaves out
  // the texts and `showCompleted`, so a caller can't overwrite those by this way.
  return {
    steps: texts.map(([title, subTitle], index) => ({
      imageTextData: { title: { text: title }, subTitle: { text: subTitle } },
      showCompleted: index < 2,
      ...step,
    })),
    backgroundColor: '#FFFFFF',
    completedProgressColor: '#12B76A',
    incompleteProgressColor: '#D0D5DD',
    selectedTextColor: '#1D2939',
    unselectedTextColor: '#667085',
    stepperWidgetAction: open,
  };
}

const stepper = entry<StepperWidgetData>('STEPPER_WIDGET', 'Steps', ({ origin }) => {
  const done = picture(origin, 'bill_payments/check_verified.webp', { width: 16, height: 16 });
  // Only samples that spread `usual` get the tick picture. Those that call `application` directly
  // go without a `completedIcon`.
  const usual = { ...application(steps), completedIcon: done };
  // The samples with pictures and with numbers copy each step and its `imageTextData` before they
  // add a field, so the titles stay and `usual` itself isn't changed. The numbers come from the
  // index plus one, which gives 1 to 5. The long sample uses `steps` only for its length and
  // repeats the same long pair five times.
  return {
    'As usual': usual,
    'Long texts': application(steps.map(() => [longTitle, longText])),
    'Fields missing': {
      steps: [{}, { showCompleted: true }, { imageTextData: { title: { text: 'Only a title' } } }],
    },
    Empty: {},
    'Side by side': { ...application(steps.slice(0, 3)), orientation: 'LANDSCAPE' },
    'With pictures': {
      ...usual,
      stepperViewType: 'APPLICATION_STATUS',
      steps: usual.steps?.map((step) => ({
        ...step,
        imageTextData: {
          ...step.imageTextData,
          image: picture(origin, 'upi_accounts/base_bank.png', { width: 20, height: 20 }),
        },
      })),
    },
    'With solid lines': application(steps, { stepperProgressStyle: 'SOLID' }),
    'With numbers': {
      ...usual,
      stepperViewType: 'COHORT',
      steps: usual.steps?.map((step, index) => ({
        ...step,
        imageTextData: {
          ...step.imageTextData,
          richImage: {
            text: String(index + 1),
            containerStyle: { backgroundColor: '#4D43FE', borderRadius: 8, padding: 4 },
          },
        },
      })),
    },
  };
});

const stepperOfCards = entry<StepperWidgetV2Data>(
  'STEPPER_WIDGET_V2',
  'Steps with cards',
  ({ origin }) => {
    const iconImage = picture(origin, 'bill_payments/check_verified.webp', {
      width: 22,
      height: 22,
    });
    // Every step made here shares one icon object. A step without a description passes undefined
    // on to `card`.
    const withCard = (title: string, description?: string) => ({
      iconImage,
      card: card(title, description),
    });
    // The incomplete steps cover a card without an icon, an icon without a card, and a step with
    // neither. The card below the usual steps is the only one here with an action.
    return {
      'As usual': {
        steps: steps.map(([title, description]) => withCard(title, description)),
        subWidget: cardList([card('Questions about your card', undefined, open)]),
      },
      'Long texts': { steps: steps.slice(0, 2).map(() => withCard(longTitle, longText)) },
      'Fields missing': { steps: [{ card: card('Without an icon') }, { iconImage }, {}] },
      Empty: {},
      'A single step': { steps: [withCard('Applied')] },
    };
  },
);

/**
 * The long sample spreads the description of the gauge as well, so only its text changes and its
 * other fields stay. The sample with missing fields doesn't start from `gauge`, so it has nothing
 * but an asset and a value.
 */
const progressBar = entry<AnimatedProgressBarData>(
  'ANIMATED_PROGRESS_BAR_WIDGET',
  'Gauge',
  ({ origin }) => ({
    'As usual': gauge,
    'Long texts': {
      ...gauge,
      minValueString: richText('The lowest score'),
      maxValueString: richText('The highest score'),
      description: { ...gauge.description, text: longTitle },
    },
    'Fields missing': { asset: 'PROGRESS_PINK', currentValue: 50 },
    Empty: {},
    'With an icon': {
      ...gauge,
      asset: 'PROGRESS_GREEN',
      bottomIcon: picture(origin, 'bill_payments/check_verified.webp', { width: 24, height: 24 }),
    },
  }),
);

/**
 * The limit is exclusive: 701 is 'EXCELLENT', but 700 is still 'FAIR'. The lower end of the scale
 * is fixed at 300, whatever the value.
 */
export const score = (value: number): CreditScoreData => ({
  creditScore: {
    value: {
      score: value,
      scoreCategory: value > 700 ? 'EXCELLENT' : 'FAIR',
      updatedAtString: 'Updated today',
    },
    metadata: { minValue: 300 },
  },
});

/**
 * Keyed by the user object itself, not by an id, so another object for the same person starts
 * again at zero. The weak keys let a user who is no longer referenced be collected along with the
 * count.
 */
const visits = new WeakMap<User, number>();

const creditScore = entry<CreditScoreData>('CREDIT_SCORE', 'Score', ({ user }) => {
  // The old count decides the score and the raised one is stored for the next call. The first call
  // sees 0 and gives 750, the second sees 1 and gives 620, the third gives 750 again. Each run of
  // this callback moves the count on, whichever of its samples is wanted.
  const count = visits.get(user) ?? 0;
  visits.set(user, count + 1);
  return {
    'As usual': score(count % 2 === 0 ? 750 : 620),
    'Long texts': {
      creditScore: {
        value: { score: 900, scoreCategory: longTitle, updatedAtString: longText },
        metadata: { minValue: 300, primaryColor: '#027A48', secondaryColor: '#667085' },
      },
    },
    'Fields missing': { creditScore: { value: { scoreCategory: 'GOOD' } } },
    Empty: {},
  };
});

/** Widgets that show the progress of something. */
export const progress: readonly WidgetEntry[] = [stepper, stepperOfCards, progressBar, creditScore];
