/*
 * Draws one recharge plan as a card, and shares `getRechargeButton` and `PlanDetailsRow` so that
 * another view can show the same plan alike. Many fields of a plan may be absent, so they are read
 * through `textOf` and `listOf` before they are drawn. Nothing is bought or opened here: a press
 * goes to the parent through a callback. Styles from `rechargeStyles` are laid over the local ones
 * for the price and the tags.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { Picture } from '@/designsystem/image/Picture';
import { useStyles } from '@/designsystem/styles/useStyles';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { tesselTypoGraphy, type FontWeight } from '@/designsystem/tokens/typography';
import type {
  RechargeBenefit,
  RechargeButtonStyle,
  RechargePlanCard,
  RechargePlanDetail,
  RechargePlanTag,
  RechargeStyles,
} from '@/network/wire/recharge';
import type { ButtonValue } from '@/network/wire/value';
import { listOf, ownEntry, textOf } from '@/platform/json';
import { formatPackData, isDiscontinued } from './planSearch';
import { reportPlan } from './useRecharge';

/**
 * `memo` compares these props shallowly, so a card skips a render only if the parent passes the
 * same plan, tags, styles and callbacks again.
 */
interface RechargeCardProps {
  rechargeCardData: RechargePlanCard;
  /**
   * Gives the titles for the codes in `plan.tags`, which are matched with `type`.
   */
  tags?: readonly RechargePlanTag[];
  rechargeStyles?: RechargeStyles;
  /** Starts to buy the plan. */
  onRecharge: (plan: RechargePlanCard) => void;
  /** Whether the call to buy this plan runs. The button shows it. */
  isLoading: boolean;
  onDetailsClick: (planId: string | number) => void;
}

/** A plan in the list. It has no state, because the list may reuse the row for another plan. */
export const RechargeCard = memo(function RechargeCard({
  rechargeCardData: plan,
  tags,
  rechargeStyles,
  onRecharge,
  isLoading,
  onDetailsClick,
}: RechargeCardProps) {
  const { formatTextStylesForUI } = useStyles();
  // This one flag disables both the buy button and the details link and turns them grey, while the
  // rest of the card stays as it is.
  const isPlanInActive = isDiscontinued(plan);
  // Tags hang over the card's upper edge, so a card with codes gets a top padding of 24 instead of
  // 6, before scaling. Codes without a title count here too.
  const codes = listOf(plan.tags);
  // `details` may be undefined. That is why it's read with `?.` below, and spreading it into
  // `RechargeDetailsRow` then simply passes no props.
  const { rechargePlanId = '', rechargePlanDetail: details } = plan;
  // `||` rather than `??` makes an empty title fall back to the default as well.
  const title = textOf(plan.rechargeActionTitle) || 'Recharge';
  const price = textOf(details?.amountDetail?.value);
  return (
    <View style={codes.length > 0 ? styles.taggedPlace : styles.place}>
      <View style={styles.card}>
        {codes.length > 0 && <Tags codes={codes} tags={tags} rechargeStyles={rechargeStyles} />}
        <View style={styles.row}>
          <Text allowFontScaling={false} style={styles.rupee}>
            ₹
            <Text style={[styles.price, formatTextStylesForUI(rechargeStyles?.amount)]}>
              {price}
            </Text>
          </Text>
          <TesselButton
            value={getRechargeButton(isPlanInActive, rechargeStyles?.rechargeButton, title)}
            label={labelOfPlan(title, details)}
            isDisabled={isPlanInActive}
            isLoading={isLoading}
            onClick={() => onRecharge(plan)}
          />
        </View>
        <View style={styles.divider} />
        <RechargeDetailsRow {...details} />
        <RechargeDescription
          description={textOf(details?.description)}
          label={labelOfPlan(VIEW_DETAILS, details)}
          isPlanInActive={isPlanInActive}
          onDetailsClick={() => {
            // The report goes first, so an error while the details open can't prevent it.
            reportPlan('RECHARGE_PLAN_VIEW_DETAILS_CLICKED', plan);
            onDetailsClick(rechargePlanId);
          }}
        />
      </View>
    </View>
  );
});

/**
 * Serves as the link's visible text and as the start of its spoken label, so the two agree.
 */
const VIEW_DETAILS = 'View details';

/** A label that tells apart the buttons of many plans, such as "Recharge, ₹299, 28 days". */
function labelOfPlan(title: string, details?: RechargePlanDetail): string {
  const price = textOf(details?.amountDetail?.value);
  // An empty price stays empty instead of becoming a lone "₹", and the filter then drops it
  // together with other empty parts. A plan without a price thus reads "Recharge, 28 days",
  // without a stray comma.
  return [title, price && `₹${price}`, textOf(details?.validityDetail?.valueText)]
    .filter(Boolean)
    .join(', ');
}

/** The record of a button that buys a plan. It's grey if the plan is no longer sold. */
export function getRechargeButton(
  isInactive: boolean,
  buttonStyle: RechargeButtonStyle | null | undefined,
  title: string,
): ButtonValue {
  // Without a `buttonStyle` both parts are undefined. An active plan then gets its title and the
  // weight `semibold`, and leaves style, size, line height and colour undefined.
  const { containerStyle, labelStyle } = buttonStyle ?? {};
  // The grey background is spread last, so it replaces the one in `containerStyle` but keeps the
  // rest of that style. The grey is only a look: the caller also has to pass `isDisabled` to the
  // button.
  return {
    type: '',
    title,
    style: isInactive
      ? { ...containerStyle, backgroundColor: tesselPalette.color_gray_200 }
      : containerStyle,
    buttonTextWeight: labelStyle?.fontWeight ?? 'semibold',
    buttonTextSize: labelStyle?.fontSize,
    buttonTextLineHeight: labelStyle?.lineHeight,
    buttonTextColor: isInactive ? tesselPalette.color_gray_400 : labelStyle?.color,
  };
}

interface TagsProps extends Pick<RechargeCardProps, 'tags' | 'rechargeStyles'> {
  /**
   * The chips follow the order of these codes, not that of `tags`.
   */
  codes: readonly string[];
}

/** The chips on the card's upper edge. A code for which the page has no title gets none. */
function Tags({ codes, tags, rechargeStyles }: TagsProps) {
  const { formatTextStylesForUI, formatViewStylesForUI } = useStyles();
  return (
    <View style={styles.tags}>
      {codes.map((code, index) => {
        // If several entries of `tags` have the same type, the first one gives the title.
        const title = textOf(listOf(tags).find(({ type }) => type === code)?.title);
        // The look comes after the local chip styles in the arrays below, so it overrides just the
        // properties it sets.
        const look = ownEntry(rechargeStyles?.tagStyleMap ?? {}, code);
        return title ? (
          <View key={index} style={[styles.tag, formatViewStylesForUI(look?.containerStyle)]}>
            <Text
              allowFontScaling={false}
              numberOfLines={1}
              style={[styles.tagText, formatTextStylesForUI(look?.labelStyle)]}
            >
              {title}
            </Text>
          </View>
        ) : null;
      })}
    </View>
  );
}

/** The validity, data and benefits of the plan, in the middle of its card. */
function RechargeDetailsRow(details: RechargePlanDetail) {
  // The two figures stay in place when there are no benefits, because each takes 34% of the width
  // and the benefits column moves to the right edge by its own margin.
  const benefits = listOf(details.specialBenefits);
  return (
    <View style={styles.figures}>
      <Figure {...validityOf(details)} />
      <Figure {...dataOf(details)} />
      {benefits.length > 0 && <Benefits benefits={benefits} />}
    </View>
  );
}

/**
 * A value and the caption below it. The names match the props of `Figure`, so a result of
 * `validityOf` or `dataOf` can be spread into it.
 */
interface FigureTexts {
  text: string;
  label: string;
}

const validityOf = ({ validityDetail }: RechargePlanDetail): FigureTexts => ({
  text: textOf(validityDetail?.valueText),
  label: textOf(validityDetail?.label),
});

/** A plan without data shows its talk time instead. */
const dataOf = ({ dataDetail, talktimeDetail }: RechargePlanDetail): FigureTexts => ({
  text: formatPackData(textOf(dataDetail?.valueText)) || textOf(talktimeDetail?.valueText),
  label: textOf(dataDetail?.label) || textOf(talktimeDetail?.label),
});

/**
 * `isInHeader` changes the container and the caption only; the value looks the same in both
 * places.
 */
const Figure = ({ text, label, isInHeader }: FigureTexts & { isInHeader?: boolean }) => (
  <View style={isInHeader ? styles.headerFigure : styles.figure}>
    <Text allowFontScaling={false} style={styles.figureText}>
      {text}
    </Text>
    <Text allowFontScaling={false} style={isInHeader ? styles.headerLabel : styles.figureLabel}>
      {label}
    </Text>
  </View>
);

/** The first two benefits as overlapping pictures, and how many more there are. */
function Benefits({ benefits }: { benefits: readonly RechargeBenefit[] }) {
  const shown = benefits.slice(0, 2);
  const more = benefits.length - shown.length;
  // Every tile but the last is overlapped by its neighbour. Five benefits give 2 shown, 3 more and
  // 3 tiles, so both pictures are overlapped and "+3" ends the row. Two benefits give 2 tiles, so
  // only the first picture is overlapped.
  const tiles = shown.length + (more > 0 ? 1 : 0);
  return (
    <View style={styles.benefitsColumn}>
      <View style={styles.benefits}>
        {shown.map(({ imageUrl }, index) => (
          <Picture
            key={index}
            role="img"
            aria-label="Benefits image"
            source={{ uri: textOf(imageUrl) }}
            style={index < tiles - 1 ? overlapped : benefitTile}
          />
        ))}
        {more > 0 && (
          <View style={styles.moreBenefits}>
            <Text allowFontScaling={false} style={styles.figureLabel}>
              +{more}
            </Text>
          </View>
        )}
      </View>
      <Text allowFontScaling={false} style={styles.benefitsLabel}>
        Benefits
      </Text>
    </View>
  );
}

interface DescriptionProps {
  description: string;
  /**
   * Read aloud instead of the link's text, which is the same on every card.
   */
  label: string;
  isPlanInActive: boolean;
  onDetailsClick: () => void;
}

/**
 * The description takes the width that the link leaves and is cut after one line, so the link
 * stays in view. `hitSlop` widens the area that reacts to a press by 10 on each side of the small
 * text.
 */
function RechargeDescription({
  description,
  label,
  isPlanInActive,
  onDetailsClick,
}: DescriptionProps) {
  return (
    <View style={styles.row}>
      <Text allowFontScaling={false} numberOfLines={1} style={styles.description}>
        {description}
      </Text>
      <Pressable
        role="button"
        aria-label={label}
        disabled={isPlanInActive}
        hitSlop={10}
        onPress={onDetailsClick}
      >
        <Text allowFontScaling={false} style={isPlanInActive ? styles.deadLink : styles.link}>
          {VIEW_DETAILS}
        </Text>
      </Pressable>
    </View>
  );
}

/** The price, validity and data of a plan in one row, above its description. */
export function PlanDetailsRow({
  rechargeDetails,
}: {
  rechargeDetails?: RechargePlanDetail | null;
}) {
  // `??` covers null as well as undefined, whereas a default in the parameter list would let null
  // through.
  const details = rechargeDetails ?? {};
  return (
    <View style={styles.header}>
      <Text allowFontScaling={false} style={styles.headerPrice}>
        ₹{textOf(details.amountDetail?.value)}
      </Text>
      <Figure isInHeader {...validityOf(details)} />
      <Figure isInHeader {...dataOf(details)} />
    </View>
  );
}

/**
 * The order matters from here on: `styles` is built while the module loads and reads `face`,
 * `benefitTile`, `link` and `figureLabel`, so these have to stand before it. The components above
 * read them only when they render.
 */
const { normalizeHorizontal, normalizeVertical } = tesselDimension;
const {
  color_gray_100,
  color_gray_200,
  color_gray_300,
  color_gray_500,
  color_gray_600,
  color_gray_800,
  color_secondary_500,
  white,
} = tesselPalette;

/**
 * The typeface is spread first, so the size, line height and colour given here win over its own.
 * For example, `figureText` is bold body text with size 16 and line height 20.
 */
const face = (weight: FontWeight, fontSize: number, lineHeight: number, color: string) => ({
  ...tesselTypoGraphy.body1[weight],
  fontSize,
  lineHeight,
  color,
});

/**
 * Shared by the pictures and the "+3" tile, so they have the same size and border.
 */
const benefitTile = {
  width: 30,
  height: 30,
  borderWidth: 1,
  borderColor: color_gray_200,
  borderRadius: 8,
};
/**
 * The negative margin pulls the next tile 7 points over this one, so two tiles take 53 points
 * instead of 60.
 */
const overlapped = { ...benefitTile, marginRight: -7 };
/**
 * `deadLink` copies this and changes only the colour, so a disabled link takes the same space.
 */
const link = face('bold', 14, 18, color_secondary_500);
const figureLabel = face('regular', 12, 16, color_gray_500);

/**
 * `price` needs only a colour, because a nested `Text` inherits its font and size from the `rupee`
 * text around it. `rupee` and `tag` may shrink: a long price gives way to the button, and long
 * tags share the card's width, each cut to one line.
 */
const styles = StyleSheet.create({
  place: { paddingTop: normalizeVertical(6) },
  taggedPlace: { paddingTop: normalizeVertical(24) },
  card: {
    gap: 12,
    padding: 16,
    borderRadius: 8,
    backgroundColor: white,
    elevation: 1,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
  },
  rupee: { ...face('bold', normalizeHorizontal(20), 26, color_gray_500), flexShrink: 1 },
  price: { color: color_gray_800 },
  divider: { height: 1, backgroundColor: color_gray_100 },
  tags: {
    position: 'absolute',
    top: -normalizeHorizontal(15),
    left: 8,
    right: 8,
    flexDirection: 'row',
    gap: 8,
  },
  tag: {
    flexShrink: 1,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 4,
    backgroundColor: color_gray_100,
  },
  tagText: face('medium', 12, 16, color_gray_600),
  figures: { flexDirection: 'row' },
  // The fixed width puts each figure in the same place on all cards.
  figure: { width: '34%', paddingRight: 8 },
  figureText: face('bold', 16, 20, color_gray_800),
  figureLabel,
  benefitsColumn: { marginLeft: 'auto' },
  benefits: { flexDirection: 'row', justifyContent: 'flex-end' },
  moreBenefits: {
    ...benefitTile,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color_gray_100,
  },
  benefitsLabel: { ...figureLabel, textAlign: 'right' },
  description: { ...face('regular', 14, 18, color_gray_600), flex: 1 },
  link,
  deadLink: { ...link, color: color_gray_300 },
  header: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: normalizeHorizontal(24),
    rowGap: 8,
  },
  headerPrice: face('bold', 24, 28, color_gray_800),
  headerFigure: { flexShrink: 1 },
  headerLabel: face('medium', 14, 16, color_gray_500),
});
