import { useEffect, useState } from 'react';
import { useDispatch } from 'react-redux';
import { SIM_CARD_EVENT, type NativeSimRecord } from '@/native/contracts/device';
import { nativeModule, onNativeEvent } from '@/native/nativeModule';
import { unawaited } from '@/platform/async';
import { listOf, parseOr, textOf } from '@/platform/json';
import { isIOS } from '@/platform/system/platform';
import { sameText } from '@/platform/text/sameText';
import { DeviceInfoManager } from './DeviceInfoManager';
import { updateSimSlotInfo } from './DeviceInfoSlice';

export interface SimRecord {
  name: string;
  number: string;
  simSlotIndex: number;
  ssid: string;
}

export interface SimCardData {
  SIMSlotInfo: SimRecord[];
  /** True only for exactly two SIM cards whose numbers differ. */
  arePhoneNumbersUnique: boolean;
  onlySIMExistsInSecondSlot: boolean;
}

/** Stands for the empty first slot, so that a lone SIM card keeps the place of its slot. */
export const dummySim: SimRecord = { name: 'DummySIM', number: '', simSlotIndex: 0, ssid: '' };

export function FormatSimCardInfo(sims: NativeSimRecord[]): SimCardData {
  const onlySIMExistsInSecondSlot = checkIfOnlySimInSecondSlot(sims);
  const formatted = sims.map(formatSim);
  const [first, second] = formatted;
  return {
    SIMSlotInfo: onlySIMExistsInSecondSlot ? [dummySim, ...formatted] : formatted,
    arePhoneNumbersUnique: formatted.length === 2 && first?.number !== second?.number,
    onlySIMExistsInSecondSlot,
  };
}

export function checkIfOnlySimInSecondSlot(sims: Pick<SimRecord, 'simSlotIndex'>[]): boolean {
  return sims.length === 1 && sims[0]?.simSlotIndex === 1;
}

/** Whether the phone's name for a SIM card tells no operator. */
export function checkInvalidSimName(name: string | undefined): boolean {
  return !name || name === 'Android' || name === 'Unavailable';
}

/** The operator in a SIM card's name, in the letters of that name; without one, the whole name. */
export function MatchOperatorNameRegexHelper(name: string): string {
  return /Airtel|Jio|MTNL|Vi|BSNL|No service/i.exec(name)?.[0] ?? name;
}

export function formatPhoneNumber(number: string): string {
  return number.length > 10 && !number.startsWith('+') ? `+${number}` : number;
}

function formatSim(sim: NativeSimRecord, index: number): SimRecord {
  const name = textOf(sim.name);
  return {
    name: checkInvalidSimName(name)
      ? `SIM ${index + 1}`
      : MatchOperatorNameRegexHelper(name).toUpperCase(),
    number: formatPhoneNumber(textOf(sim.number)),
    simSlotIndex: sim.simSlotIndex,
    ssid: String(sim.ssid),
  };
}

export const SimBindingUtil = {
  /** The phone's SIM cards; a list that can't be read is an empty one. */
  async fetchSimCards(): Promise<NativeSimRecord[]> {
    if (isIOS) {
      return [];
    }
    try {
      return listOf(parseOr<NativeSimRecord[]>(await DeviceInfoManager.fetchSimSlotInfo(), []));
    } catch {
      return [];
    }
  },
};

/** What the phone reports when a SIM card is inserted, removed or becomes usable. */
export const SIMStates = sameText('ABSENT', 'NOT_READY', 'READY', 'IMSI', 'LOADED');
export type SIMStates = keyof typeof SIMStates;

/** Whether the SIM card just reported is usable. */
const isUsableIn = new Map<string, boolean>([
  [SIMStates.LOADED, true],
  [SIMStates.READY, true],
  [SIMStates.ABSENT, false],
  [SIMStates.NOT_READY, false],
  [SIMStates.IMSI, false],
]);

/** Whether the phone holds a SIM card. Keeps the stored SIM data in step with each change. */
export function useSIMStateDetector(): boolean {
  const [isPresent, setIsPresent] = useState(true);
  const dispatch = useDispatch();

  useEffect(() => {
    let latestRead = 0;

    const readSims = async (isUsable: boolean) => {
      latestRead += 1;
      const read = latestRead;
      const sims = await SimBindingUtil.fetchSimCards();
      // A slow read must not undo what a newer one found, nor act for a closed view.
      if (read !== latestRead) {
        return;
      }
      dispatch(updateSimSlotInfo(FormatSimCardInfo(sims)));
      if (!isUsable && sims.length === 0) {
        setIsPresent(false);
      }
    };

    const stop = onNativeEvent<string>('DeviceModule', SIM_CARD_EVENT, (state) => {
      const isUsable = isUsableIn.get(state);
      if (isUsable === undefined) {
        return;
      }
      if (isUsable) {
        setIsPresent(true);
      }
      void readSims(isUsable);
    });
    // Never stopped: other views listen to the same changes.
    unawaited(() => nativeModule('DeviceModule').startListeningForSimCardChanges());
    return () => {
      stop();
      latestRead += 1;
    };
  }, [dispatch]);

  return isPresent;
}
