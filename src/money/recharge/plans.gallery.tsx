/*
 * Builds the gallery entries for plan cards, the sheet with a plan's details and the widget of a
 * bought plan, all from fixed records. Most records are variations on one base plan, so an entry
 * differs from its neighbours only in the case that its name tells. The sheet entries look their
 * plans up by these names. Cards keep their own loading state, so a tap on one doesn't affect the
 * others.
 */
import { useState, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import type {
  RechargeBenefit,
  RechargeDetailsWidgetData,
  RechargePlanCard,
  RechargePlanDetail,
  RechargePlanTag,
  RechargeStyles,
} from '@/network/wire/recharge';
import { staticImage } from '@/platform/assets/staticImage';
import { RechargeCard } from './PlanCard';
import { RechargeDetailsBottomSheet } from './PlanDetailsSheet';
import { RechargeDetailsWidget } from './RechargeDetailsWidget';

/**
 * The types are the codes that plans carry in their tags, and the chip styles below are keyed by
 * them too. A new code needs an entry in both places to have a title and a style here.
 */
const tags: readonly RechargePlanTag[] = [
  { type: 'BESTSELLER', title: 'Bestseller' },
  { type: 'DISCONTINUED', title: 'Discontinued' },
  { type: 'PLAN_DISCONTINUED', title: 'Ends today' },
];

const button = {
  containerStyle: {
    backgroundColor: '#4D43FE',
    borderRadius: 8,
    paddingTop: 8,
    paddingBottom: 8,
    paddingLeft: 16,
    paddingRight: 16,
  },
  labelStyle: { fontSize: 14, lineHeight: 18, color: '#FFFFFF' },
};

/**
 * The const assertion keeps the weight as the literal 'medium'. Otherwise its type would widen to
 * string.
 */
const chip = (backgroundColor: string, color: string) => ({
  containerStyle: {
    backgroundColor,
    borderRadius: 4,
    paddingLeft: 8,
    paddingRight: 8,
    paddingTop: 2,
    paddingBottom: 2,
  },
  labelStyle: { fontSize: 12, lineHeight: 18, fontWeight: 'medium', color } as const,
});

/**
 * Spreading copies only one level, so the label style of the sheet's button is spread again.
 * Without that, changing the font size to 16 would lose the line height and colour.
 */
const look: RechargeStyles = {
  amount: { fontSize: 20, fontWeight: 'bold', color: '#1D2939' },
  rechargeButton: button,
  rechargeButtonInSheet: { ...button, labelStyle: { ...button.labelStyle, fontSize: 16 } },
  tagStyleMap: {
    BESTSELLER: chip('#B5EF85', '#204601'),
    DISCONTINUED: chip('#EAECF0', '#475467'),
    PLAN_DISCONTINUED: chip('#FEF0C7', '#93370D'),
  },
};

const longText =
  'Calls without limit to all networks, 100 SMS a day and 2 GB a day, after which pages open at 64 kbit/s until midnight';

/**
 * The index pairs each picture with a name. The long text comes last, so that the plans with one
 * or two benefits get short names only.
 */
const benefits: readonly RechargeBenefit[] = ['hdfc', 'sbi', 'axis', 'kotak'].map(
  (name, index) => ({
    imageUrl: staticImage(`banks/${name}.webp`),
    name: ['Films', 'Music', 'Cricket', longText][index],
    description: 'For 28 days',
  }),
);

const details: RechargePlanDetail = {
  amountDetail: { value: 299, valueText: '299' },
  validityDetail: { value: 28, valueText: '28 days', label: 'Validity' },
  dataDetail: { value: 2, valueText: '2.00 GB/day', label: 'Data' },
  description: 'Calls without limit, 2 GB a day',
};

/**
 * Lays the given details over the base plan. Whole details are replaced, not merged: with an
 * amount of only { value: 20 }, the text '299' of the base is gone as well. The id stays P299
 * whatever the price.
 */
const plan = (
  { specialBenefits, ...more }: RechargePlanDetail = {},
  ...codes: string[]
): RechargePlanCard => ({
  rechargePlanId: 'P299',
  rechargeActionTitle: 'Recharge',
  tags: codes,
  rechargePlanDetail: { ...details, ...more, specialBenefits },
});

/**
 * The data detail is set to undefined explicitly. If the key were left out, the 2 GB a day of the
 * base plan would remain beside the talk time.
 */
const talktime: RechargePlanDetail = {
  amountDetail: { value: 20 },
  dataDetail: undefined,
  talktimeDetail: { value: 14.95, valueText: '₹14.95', label: 'Talktime' },
};

/**
 * The keys become part of the entries' names, and three of them are also used for the sheets
 * below. Renaming one means changing it there too.
 */
const plans: Readonly<Record<string, RechargePlanCard>> = {
  'one benefit': plan({ specialBenefits: benefits.slice(0, 1) }),
  'two benefits and a tag': plan({ specialBenefits: benefits.slice(0, 2) }, 'BESTSELLER'),
  'more benefits, long texts': plan(
    {
      amountDetail: { value: 3599.5 },
      validityDetail: { valueText: 'Until the end of the pack', label: 'Validity' },
      description: longText,
      specialBenefits: [...benefits],
    },
    'BESTSELLER',
    'PLAN_DISCONTINUED',
  ),
  'talk time': plan(talktime),
  discontinued: plan({}, 'DISCONTINUED'),
  'without a price': plan({ amountDetail: undefined }),
  empty: {},
};

const bought: RechargeDetailsWidgetData = {
  rechargeHeader: details,
  description: {
    text: longText,
    style: { fontSize: 14, lineHeight: 18 },
    showMoreButton: { title: 'Show more' },
  },
  benefits: {
    renderableComponents: benefits.map(({ imageUrl, name, description }) => ({
      value: {
        type: 'PrimitiveCard',
        icon: { type: 'ImageValue', source: imageUrl, width: 40, height: 40 },
        title: { value: { text: name } },
        description: { value: { text: description } },
      },
    })),
  },
};

/**
 * Taps on the details do nothing here, because the sheet has its own entries.
 */
const nothing = () => undefined;

/** A card whose button shows a loader for a moment after each tap. */
function Card({
  card,
  rechargeStyles,
}: {
  card: RechargePlanCard;
  rechargeStyles?: RechargeStyles;
}) {
  const [isLoading, setLoading] = useState(false);
  // Stands in for a call: the loader shows for 2000 ms, then the button is back in its first
  // state.
  const wait = () => {
    setLoading(true);
    setTimeout(() => setLoading(false), 2000);
  };
  return (
    <OnPage>
      <RechargeCard
        rechargeCardData={card}
        tags={tags}
        rechargeStyles={rechargeStyles}
        isLoading={isLoading}
        onRecharge={wait}
        onDetailsClick={nothing}
      />
    </OnPage>
  );
}

const OnPage = ({ children }: PropsWithChildren) => (
  <View style={{ padding: 8, backgroundColor: '#F9FAFB' }}>{children}</View>
);

export const gallery: GalleryEntry[] = [
  ...Object.entries(plans).map(([name, record]) => ({
    name: `Plan: ${name}`,
    record,
    draw: () => <Card card={record} rechargeStyles={look} />,
  })),
  {
    name: 'Plan: without styles',
    record: plan({}, 'BESTSELLER'),
    draw: () => <Card card={plan({}, 'BESTSELLER')} />,
  },
  ...['more benefits, long texts', 'one benefit', 'without a price'].map((name) => ({
    name: `Details of a plan: ${name}`,
    record: plans[name],
    // A name that isn't among the plans would draw an empty plan instead of failing.
    draw: () => (
      <OnPage>
        <RechargeDetailsBottomSheet rechargePlanData={plans[name] ?? {}} rechargeStyles={look} />
      </OnPage>
    ),
  })),
  ...Object.entries({ 'A bought plan': bought, 'A bought plan: empty': {} }).map(
    ([name, record]) => ({
      name,
      record,
      // The entry's name is also the data id, so the full and the empty widget have different
      // ones.
      draw: () => <RechargeDetailsWidget widgetData={record} dataId={name} />,
    }),
  ),
];
