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

/** Fills the place of an empty first slot, so that the SIM card in the second slot stays second. */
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

/** Whether the phone's name for a SIM card says nothing about its operator. */
export function checkInvalidSimName(name: string | undefined): boolean {
  return !name || name === 'Android' || name === 'Unavailable';
}

/** Finds the operator in the name of a SIM card. Returns the whole name if it contains none. */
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
  /** Returns the phone's SIM cards, or an empty list if they can't be read. */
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

/** The states that the phone reports when a SIM card is inserted, removed or becomes usable. */
export const SIMStates = sameText('ABSENT', 'NOT_READY', 'READY', 'IMSI', 'LOADED');
export type SIMStates = keyof typeof SIMStates;

/** Whether a SIM card in this state is usable. */
const isUsableIn = new Map<string, boolean>([
  [SIMStates.LOADED, true],
  [SIMStates.READY, true],
  [SIMStates.ABSENT, false],
  [SIMStates.NOT_READY, false],
  [SIMStates.IMSI, false],
]);

/** Tells whether the phone has a SIM card, and updates the stored SIM cards after each change. */
export function useSIMStateDetector(): boolean {
  const [isPresent, setIsPresent] = useState(true);
  const dispatch = useDispatch();

  useEffect(() => {
    let latestRead = 0;

    const readSims = async (isUsable: boolean) => {
      latestRead += 1;
      const read = latestRead;
      const sims = await SimBindingUtil.fetchSimCards();
      // A slow read must not replace the result of a newer one, or act for a view that is
      // unmounted.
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
    // The listening is never stopped, because other views need the same events.
    unawaited(() => nativeModule('DeviceModule').startListeningForSimCardChanges());
    return () => {
      stop();
      latestRead += 1;
    };
  }, [dispatch]);

  return isPresent;
}
