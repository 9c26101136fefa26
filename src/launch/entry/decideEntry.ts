import type { AppEntryRequestContext } from '@/network/wire/UserStateRequest';
import type { AppLaunchState } from '@/session/AuthSlice';
import { isMandate } from './getAppEntryRequestContext';

/** What the next step of a launch depends on. */
export interface EntrySituation {
  /** None for a plain launch. */
  entry?: AppEntryRequestContext;
  isUPISessionActive: boolean;
  isIOS: boolean;
  /** Android: the app may read the phone's state and numbers, which only an active user needs. */
  hasPhonePermissions: boolean;
  isMockedUser: boolean;
}

export interface EntryDecision {
  /** Whether the backend is asked who the user is and where the app opens. */
  allowUserStateCall: boolean;
  permissionsState: boolean;
  /** CLEAN: what the user begins now is not to be covered by a page that comes later. */
  launchState: AppLaunchState;
}

export function decideEntry(situation: EntrySituation): EntryDecision {
  const { entry, isUPISessionActive, isIOS, hasPhonePermissions, isMockedUser } = situation;
  const permissionsState = isMockedUser || isIOS || hasPhonePermissions;
  if (!isUPISessionActive) {
    return { allowUserStateCall: true, permissionsState, launchState: 'IGNORE_DIRTY' };
  }
  const isIntent = entry?.appEntryRequestType === 'INTENT_PAY';
  const isAllowedByEntry = isIntent
    ? isMandate(entry.entryRequestURL)
    : Boolean(entry) && permissionsState;
  return {
    allowUserStateCall: isAllowedByEntry,
    permissionsState,
    launchState: entry ? 'IGNORE_DIRTY' : 'CLEAN',
  };
}
