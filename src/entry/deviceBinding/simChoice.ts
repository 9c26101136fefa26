import type { SimSelectionData } from '@/network/wire/widget';
import { checkIfOnlySimInSecondSlot, dummySim, type SimCardData } from '@/platform/device/simCards';
import { LottieLoaderSource } from '@/platform/ui/UiContextSlice';

interface SimPageSituation {
  /** None until the phone has told them. */
  sims?: SimCardData;
  hasPage: boolean;
  /** Of the page's second slot. */
  data?: SimSelectionData;
  /** iOS neither tells its SIM cards nor lets an app choose one. */
  isIOS: boolean;
  /**
   * The user has been offered a choice, or has come back from what a binding led to: a SIM card that
   * drops out must not have the other one bound.
   */
  mustAsk?: boolean;
}

interface SimPageDecision {
  /** "BIND": the phone's only SIM card is chosen without asking. */
  step: 'WAIT' | 'CHOOSE' | 'BIND' | 'NO_SIM';
  loader?: LottieLoaderSource;
}

/** What the page that binds the phone does by itself, and whether it shows its slots ("CHOOSE"). */
export function decideSimPage({
  sims,
  hasPage,
  data,
  isIOS,
  mustAsk,
}: SimPageSituation): SimPageDecision {
  if (!sims) {
    return { step: 'WAIT' };
  }
  const count = countSims(sims);
  if (!hasPage) {
    return { step: 'WAIT', loader: loaderOfOpening(count, isIOS) };
  }
  switch (data?.autoSelectSingleSim) {
    case false:
      return { step: 'CHOOSE' };
    case true:
      if (count === 0) {
        return { step: 'NO_SIM' };
      }
      return count === 1 && data.submitButton?.action && !mustAsk
        ? { step: 'BIND', loader: LottieLoaderSource.SIMBinding }
        : { step: 'CHOOSE' };
    default:
      return { step: 'WAIT' };
  }
}

function loaderOfOpening(count: number, isIOS: boolean): LottieLoaderSource | undefined {
  if (count === 1) {
    return LottieLoaderSource.SIMBinding;
  }
  return count > 1 || isIOS ? LottieLoaderSource.PAGE_LOADER : undefined;
}

/** Without the record that stands for an empty slot. */
export function countSims({ SIMSlotInfo, onlySIMExistsInSecondSlot }: SimCardData): number {
  return onlySIMExistsInSecondSlot ? 1 : SIMSlotInfo.length;
}

/** One row of the list. */
export interface SimOption {
  /** The slot of the SIM card. */
  id: string;
  title: string;
  subtitle?: string;
  disabled: boolean;
}

/** Numbers are shown only where they tell the SIM cards apart. */
export function simOptions({ SIMSlotInfo, arePhoneNumbersUnique }: SimCardData): SimOption[] {
  return SIMSlotInfo.map(({ name, number, simSlotIndex }, index) => ({
    id: String((simSlotIndex as number | undefined) ?? index),
    title: name,
    subtitle: arePhoneNumbersUnique ? number : undefined,
    disabled: name === dummySim.name,
  }));
}

/** The slot that the backend is told for a chosen row. */
export function slotOfChoice({ SIMSlotInfo }: Pick<SimCardData, 'SIMSlotInfo'>, id?: string) {
  if (id === undefined) {
    return -1;
  }
  return checkIfOnlySimInSecondSlot(SIMSlotInfo) ? 1 : Number(id);
}

/** The slot of the phone's only SIM card. */
export const slotOfOnlySim = ({ onlySIMExistsInSecondSlot }: SimCardData) =>
  onlySIMExistsInSecondSlot ? 1 : 0;
