import type { SimSelectionData } from '@/network/wire/widget';
import { checkIfOnlySimInSecondSlot, dummySim, type SimCardData } from '@/platform/device/simCards';
import { LottieLoaderSource } from '@/platform/ui/UiContextSlice';

interface SimPageSituation {
  /** Undefined until the phone has returned them. */
  sims?: SimCardData;
  hasPage: boolean;
  /** The data of the widget in the page's second slot. */
  data?: SimSelectionData;
  /** On iOS, an app can neither read the SIM cards nor choose one. */
  isIOS: boolean;
  /**
   * Whether the user has to choose, even if there is only one SIM card. This is the case if the
   * user has already been offered a choice, or has come back from a page that the binding had
   * opened. If one of two SIM cards is removed then, the app must not bind the other one without
   * asking.
   */
  mustAsk?: boolean;
}

interface SimPageDecision {
  /** "BIND" binds the phone's only SIM card without asking, and "CHOOSE" shows the page. */
  step: 'WAIT' | 'CHOOSE' | 'BIND' | 'NO_SIM';
  loader?: LottieLoaderSource;
}

/** Decides what the page that binds the phone does next, and which loader covers it. */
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
    return { step: 'WAIT', loader: loaderWhileFetching(count, isIOS) };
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

function loaderWhileFetching(count: number, isIOS: boolean): LottieLoaderSource | undefined {
  if (count === 1) {
    return LottieLoaderSource.SIMBinding;
  }
  return count > 1 || isIOS ? LottieLoaderSource.PAGE_LOADER : undefined;
}

/** Counts the phone's SIM cards. The record for an empty slot doesn't count. */
export function countSims({ SIMSlotInfo, onlySIMExistsInSecondSlot }: SimCardData): number {
  return onlySIMExistsInSecondSlot ? 1 : SIMSlotInfo.length;
}

/** One row in the list of SIM cards. */
export interface SimOption {
  /** The slot of the SIM card. */
  id: string;
  title: string;
  subtitle?: string;
  disabled: boolean;
}

/** Returns the rows of the list. They only show phone numbers if these differ. */
export function simOptions({ SIMSlotInfo, arePhoneNumbersUnique }: SimCardData): SimOption[] {
  return SIMSlotInfo.map(({ name, number, simSlotIndex }, index) => ({
    id: String((simSlotIndex as number | undefined) ?? index),
    title: name,
    subtitle: arePhoneNumbersUnique ? number : undefined,
    disabled: name === dummySim.name,
  }));
}

/** Returns the slot that is sent to the backend for the chosen row, or -1 if none is chosen. */
export function slotOfChoice({ SIMSlotInfo }: Pick<SimCardData, 'SIMSlotInfo'>, id?: string) {
  if (id === undefined) {
    return -1;
  }
  return checkIfOnlySimInSecondSlot(SIMSlotInfo) ? 1 : Number(id);
}

/** Returns the slot of the phone's only SIM card. */
export const slotOfOnlySim = ({ onlySIMExistsInSecondSlot }: SimCardData) =>
  onlySIMExistsInSecondSlot ? 1 : 0;
