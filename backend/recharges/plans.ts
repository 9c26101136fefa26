import type {
  RechargeBenefit,
  RechargePlanCard,
  RechargePlanDetail,
} from '@/network/wire/recharge';
import { operators, type Operator } from './operators.ts';

/** The categories of plans, in the order in which the app shows them. */
export const categories = [
  'Popular',
  'Data',
  'Unlimited',
  'Talktime',
  'Long validity',
  'Short trips',
  'Films and music',
  'Roaming',
];

const discontinuedTags = ['DISCONTINUED', 'PLAN_DISCONTINUED'] as const;

/** The facts that a plan's record is made from. */
interface Offer {
  /** The price in rupees. No two plans of an operator cost the same. */
  price: number;
  days: number;
  /** Gigabytes for each day, or for the whole time if `isOnce` is set. */
  data?: number;
  isOnce?: boolean;
  /** Whether the plan gives credit for calls. */
  isTalktime?: boolean;
  text?: string;
  benefits?: readonly Benefit[];
  tags?: string[];
  /** The categories that list the plan. */
  in: readonly string[];
}

/**
 * The prices at which the operator refuses the recharge and sends the money back, or answers late.
 */
export const answersByPrice: Readonly<Record<number, 'RETURNS_AT_ONCE' | 'LATE'>> = {
  77: 'RETURNS_AT_ONCE',
  88: 'LATE',
};

const offers: readonly Offer[] = [
  {
    price: 299,
    days: 28,
    data: 2,
    benefits: ['Films', 'Music', 'Vouchers'],
    tags: ['BESTSELLER'],
    in: ['Popular', 'Unlimited'],
  },
  { price: 77, days: 7, data: 1, in: ['Popular'] },
  { price: 88, days: 7, data: 1.5, in: ['Popular'] },
  { price: 199, days: 28, data: 1, in: ['Popular', 'Unlimited'] },
  { price: 239, days: 24, data: 1.5, benefits: ['Music'], in: ['Popular', 'Unlimited'] },
  { price: 349, days: 28, data: 2.5, tags: ['PLAN_DISCONTINUED'], in: ['Popular', 'Unlimited'] },
  { price: 479, days: 56, data: 1.5, benefits: ['Films'], in: ['Popular', 'Long validity'] },
  { price: 666, days: 84, data: 1.5, in: ['Popular', 'Long validity'] },
  { price: 49, days: 1, data: 2, isOnce: true, tags: ['DISCONTINUED'], in: ['Popular', 'Data'] },
  { price: 100, days: 0, isTalktime: true, in: ['Popular', 'Talktime'] },
  { price: 98, days: 30, data: 12, isOnce: true, in: ['Data'] },
  { price: 1101, days: 10, data: 1, isOnce: true, text: '100 minutes abroad', in: ['Roaming'] },
  { price: 2998, days: 30, data: 5, isOnce: true, text: '500 minutes abroad', in: ['Roaming'] },
];

/** Functions that make up random offers, each for one category. */
const offerMakers: readonly ((choose: Choose) => Offer)[] = [
  (choose) => {
    const days = choose([1, 7, 14, 21, 28]);
    const data = choose([1, 2, 3, 6, 12, 25, 50]);
    return { price: 9 + days + data * 6, days, data, isOnce: true, in: ['Data'] };
  },
  (choose) => {
    const days = choose([24, 28, 30, 56]);
    const data = choose([1, 1.5, 2, 2.5, 3]);
    return { price: Math.round(days * (4 + data * 3)), days, data, in: ['Unlimited'] };
  },
  (choose) => {
    const price = choose([10, 20, 50, 150, 200, 500, 1000]);
    return { price, days: 0, isTalktime: true, in: ['Talktime'] };
  },
  (choose) => {
    const days = choose([84, 180, 336, 365]);
    const data = choose([1, 1.5, 2, 2.5]);
    return { price: Math.round(days * (3 + data * 3)), days, data, in: ['Long validity'] };
  },
  (choose) => {
    const days = choose([1, 2, 3, 5, 7, 10]);
    const data = choose([1, 1.5, 2]);
    return { price: 9 + days * 8, days, data, in: ['Short trips'] };
  },
  (choose) => {
    const days = choose([28, 56, 84]);
    const data = choose([1.5, 2, 3]);
    const benefits = choose<readonly Benefit[]>([['Films'], ['Music'], ['Films', 'Music']]);
    const price = Math.round(days * (6 + data * 3));
    return { price, days, data, benefits, in: ['Films and music'] };
  },
];

/** Returns this many plans of an operator. They are the same after each start. */
export function plansOf(operator: Operator, origin: string, count: number): RechargePlanCard[] {
  const choose = chooseFrom(operators.indexOf(operator) + 1);
  const byPrice = new Map(offers.map((offer) => [offer.price, offer]));
  while (byPrice.size < count) {
    const offer = offerMakers[byPrice.size % offerMakers.length]!(choose);
    const price = firstFree(offer.price, byPrice);
    const isDiscontinued = byPrice.size % 11 === 0;
    const tags = isDiscontinued ? [choose(discontinuedTags)] : undefined;
    byPrice.set(price, { tags, ...offer, price });
  }
  return [...byPrice.values()].map((offer) => planFrom(offer, origin));
}

const firstFree = (price: number, taken: ReadonlyMap<number, unknown>): number =>
  taken.has(price) ? firstFree(price + 1, taken) : price;

type Choose = <Item>(items: readonly Item[]) => Item;

/** Creates a function that chooses at random, but always the same for the same seed. */
function chooseFrom(seed: number): Choose {
  let state = seed;
  return (items) => {
    state = (state * 48271) % 2147483647;
    return items[state % items.length]!;
  };
}

function planFrom(offer: Offer, origin: string): RechargePlanCard {
  return {
    rechargePlanId: `P${offer.price}`,
    rechargeActionTitle: 'Recharge',
    tags: offer.tags,
    categories: offer.in.map((categoryName) => ({ categoryName })),
    rechargePlanDetail: detailsOf(offer, origin),
  };
}

function detailsOf(offer: Offer, origin: string): RechargePlanDetail {
  const { price, days, data, isOnce, text, benefits = [] } = offer;
  const talktime = talktimeOf(offer);
  const perDay = isOnce ? '' : '/day';
  return {
    amountDetail: { value: price, valueText: String(price) },
    validityDetail: {
      value: days,
      valueText: days > 0 ? daysText(days) : 'Unlimited',
      label: 'Validity',
    },
    dataDetail: data ? { value: data, valueText: `${data} GB${perDay}`, label: 'Data' } : undefined,
    talktimeDetail: talktime
      ? { value: talktime, valueText: `₹${talktime.toFixed(2)}`, label: 'Talktime' }
      : undefined,
    description: [text, describeOffer(offer)].filter(Boolean).join('. '),
    specialBenefits: benefits.map((name) => benefitOf(name, days, origin)),
  };
}

/** The rupees that are left for calls after tax. */
const talktimeOf = ({ isTalktime, price }: Offer) =>
  isTalktime ? Math.round(price * 81.75) / 100 : undefined;

function describeOffer(offer: Offer): string {
  const { data, isOnce, days } = offer;
  const talktime = talktimeOf(offer);
  if (talktime) {
    return `Calls for ₹${talktime.toFixed(2)}, for as long as they last`;
  }
  return isOnce
    ? `${data} GB once, to be used within ${daysText(days)}`
    : `Unlimited calls, ${data} GB/day and 100 SMS/day for ${daysText(days)}`;
}

const daysText = (days: number) => `${days} ${days === 1 ? 'day' : 'days'}`;

const benefitPictures = { Films: 'films', Music: 'music', Vouchers: 'gift' };
type Benefit = keyof typeof benefitPictures;

const benefitOf = (name: Benefit, days: number, origin: string): RechargeBenefit => ({
  imageUrl: `${origin}/kv-payments/images/bbps/benefit_${benefitPictures[name]}.png`,
  name,
  description: `For ${daysText(days)}`,
});
