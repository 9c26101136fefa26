import type { AppEntryRequestContext } from '@/network/wire/session';
import {
  UPI_MANDATE_PATTERN,
  UPI_QR_PATTERN,
  ZENI_MANDATE_PATTERN,
  ZENI_QR_PATTERN,
} from '@/platform/text/paymentTexts';
import type { AppLaunchState } from '@/session/AuthSlice';

/** In place of an address: the app was started without one. */
export const INITIAL = 'INITIAL';

const mandates = [UPI_MANDATE_PATTERN, ZENI_MANDATE_PATTERN];
const intents = [UPI_QR_PATTERN, ZENI_QR_PATTERN, ...mandates];

/** What an address that the app was opened with asks for. */
export function getAppEntryRequestContext(
  url: string | null | undefined,
): AppEntryRequestContext | undefined {
  if (url == null || url === INITIAL) {
    return undefined;
  }
  const isIntent = intents.some((pattern) => url.includes(pattern));
  return { appEntryRequestType: isIntent ? 'INTENT_PAY' : 'DEEPLINK', entryRequestURL: url };
}

/** Another app asks to agree to regular payments. The server knows the page for it. */
export const isMandate = (url = ''): boolean => mandates.some((pattern) => url.includes(pattern));

/** Another app asks for a payment, which the app starts by itself. */
export function isPaymentIntent(entry: AppEntryRequestContext | undefined): boolean {
  return entry?.appEntryRequestType === 'INTENT_PAY' && !isMandate(entry.entryRequestURL);
}

/** What the next step of a launch depends on. */
interface EntrySituation {
  /** None for a plain launch. */
  entry?: AppEntryRequestContext;
  isUPISessionActive: boolean;
  isIOS: boolean;
  /** Android: the app may read the phone's state and numbers, which only an active user needs. */
  hasPhonePermissions: boolean;
  isMockedUser: boolean;
}

interface EntryDecision {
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

const names = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_term', 'utm_content'] as const;

/** The campaign that brought the user, as far as it is known. */
type CampaignData = Partial<Record<(typeof names)[number], string>>;

/** The campaign named in an address. Its texts stay as they are written there. */
export function getUtmData(url: string | null | undefined): CampaignData {
  const query = url?.split('?')[1] ?? '';
  const pairs = query.split('&').map((item) => item.split('='));
  const campaign = pairs.filter(([name, value]) => value !== undefined && isCampaignName(name));
  return Object.fromEntries(campaign.map(([name, value]) => [name, value]));
}

/** The campaign of a link that led to the install. */
export function extractUtmDataFromBranchParams(params: Record<string, unknown>) {
  return {
    is_first_session: params['+is_first_session'],
    utm_campaign: params['~campaign'],
    utm_medium: params['~feature'],
    utm_source: params['~channel'],
  };
}

const isCampaignName = (name?: string) => (names as readonly (string | undefined)[]).includes(name);
