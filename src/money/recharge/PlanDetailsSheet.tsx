/*
 * Shows one plan in full in a scrolling sheet, with its whole description, every benefit and a
 * button that buys it. `useRecharge` turns the given action into the function that the button
 * calls, and tells which plan is pending. The row of figures and the button's record come from
 * `PlanCard`, so a plan looks alike in both places.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { TesselButton } from '@/designsystem/button/TesselButton';
import { TesselImageComponent } from '@/designsystem/image/ImageComponent';
import { tesselPalette } from '@/designsystem/tokens/colors';
import { tesselDimension } from '@/designsystem/tokens/sizes';
import { tesselTypoGraphy } from '@/designsystem/tokens/typography';
import type { Action } from '@/network/wire/action';
import type { RechargeBenefit, RechargePlanCard, RechargeStyles } from '@/network/wire/recharge';
import type { ImageValue } from '@/network/wire/value';
import { listOf, textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { windowHeight } from '@/platform/system/windowSize';
import { getRechargeButton, PlanDetailsRow } from './PlanCard';
import { useRecharge } from './useRecharge';

interface Props {
  rechargePlanData: RechargePlanCard;
  rechargeStyles?: RechargeStyles;
  /**
   * Only handed on to `useRecharge`; the sheet itself doesn't read it.
   */
  rechargeAction?: Action;
}

/** The sheet with all details of a plan, where it can also be bought. */
export function RechargeDetailsBottomSheet({
  rechargePlanData: plan,
  rechargeStyles,
  rechargeAction,
}: Props) {
  // The button shows its loading state while any plan is pending in this hook, since the plan
  // isn't compared with the one on the sheet.
  const { recharge, pendingPlan } = useRecharge(rechargeAction);
  // A plan with this tag can still be read here, but its button is grey and disabled.
  const isDiscontinued = listOf(plan.tags).includes('PLAN_DISCONTINUED');
  // Without details, all three fields are undefined, and the list of benefits is left out.
  const { amountDetail, description, specialBenefits } = plan.rechargePlanDetail ?? {};
  // An empty price leaves the button with plain "Recharge", while a price of 299 gives "Recharge
  // ₹299".
  const price = textOf(amountDetail?.value);
  const benefits = listOf(specialBenefits);
  return (
    <ScrollView style={styles.sheet} contentContainerStyle={styles.content}>
      <Text role="heading" allowFontScaling={false} style={styles.title}>
        Plan Details
      </Text>
      <PlanDetailsRow rechargeDetails={plan.rechargePlanDetail} />
      <Text allowFontScaling={false} style={styles.text}>
        {textOf(description)}
      </Text>
      <View style={styles.divider} />
      {benefits.length > 0 && (
        <View style={styles.benefits}>
          {benefits.map((benefit, index) => (
            <BenefitsRow key={index} {...benefit} />
          ))}
        </View>
      )}
      <View style={styles.button}>
        <TesselButton
          value={getRechargeButton(
            isDiscontinued,
            rechargeStyles?.rechargeButtonInSheet,
            price ? `Recharge ₹${price}` : 'Recharge',
          )}
          isDisabled={isDiscontinued}
          isLoading={pendingPlan !== undefined}
          onClick={() => recharge(plan)}
        />
      </View>
    </ScrollView>
  );
}

/**
 * The texts take the width beside the picture, so a long description wraps there instead of
 * running out of the sheet.
 */
const BenefitsRow = ({ imageUrl, name, description }: RechargeBenefit) => (
  <View style={styles.benefit}>
    <TesselImageComponent value={getBenefitImageValue(textOf(imageUrl))} />
    <View style={styles.benefitTexts}>
      <Text allowFontScaling={false} style={styles.benefitName}>
        {textOf(name)}
      </Text>
      <Text allowFontScaling={false} style={styles.text}>
        {textOf(description)}
      </Text>
    </View>
  </View>
);

/**
 * Wraps a bare address in the record that `TesselImageComponent` takes. The address fills both
 * source fields, and the size is fixed at 40 by 40, so the texts of all benefits start at the same
 * place.
 */
const getBenefitImageValue = (address: string): ImageValue => ({
  type: 'ImageValue',
  alternateText: 'Benefits image',
  containerViewType: 'SQUARE',
  source: address,
  dynamicImageUrl: address,
  width: 40,
  height: 40,
  style: { borderColor: tesselPalette.color_gray_200, borderWidth: 1, borderRadius: 8 },
});

const { normalizeVertical } = tesselDimension;
const { color_gray_200, color_gray_600, color_gray_800, color_secondary_500 } = tesselPalette;
const { body1, heading5 } = tesselTypoGraphy;

/**
 * The sheet takes at most 70% of the window's height, such as 560 of 800 points, and scrolls
 * beyond that. The limit is worked out once, when the module loads. In the text styles, the
 * typography is spread first, so the sizes and colours after it win.
 */
const styles = StyleSheet.create({
  sheet: { maxHeight: windowHeight * 0.7 },
  content: { gap: 16 },
  title: { ...heading5.bold, lineHeight: 28, color: color_secondary_500 },
  text: { ...body1.regular, fontSize: 14, lineHeight: 18, color: color_gray_600 },
  divider: { height: 1, backgroundColor: color_gray_200 },
  benefits: { gap: normalizeVertical(24) },
  benefit: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  benefitTexts: { flex: 1, gap: 4 },
  benefitName: { ...body1.medium, lineHeight: 20, color: color_gray_800 },
  button: { marginBottom: isIOS ? 28 : 0 },
});
