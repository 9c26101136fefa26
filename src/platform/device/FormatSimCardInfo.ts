import type { NativeSimRecord } from '@/native/contracts/DeviceModule';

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
  return {
    SIMSlotInfo: onlySIMExistsInSecondSlot ? [dummySim, ...formatted] : formatted,
    arePhoneNumbersUnique: sims.length === 2 && sims[0]?.number !== sims[1]?.number,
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
  return {
    name: checkInvalidSimName(sim.name)
      ? `SIM ${index + 1}`
      : MatchOperatorNameRegexHelper(sim.name).toUpperCase(),
    number: formatPhoneNumber(sim.number),
    simSlotIndex: sim.simSlotIndex,
    ssid: String(sim.ssid),
  };
}
