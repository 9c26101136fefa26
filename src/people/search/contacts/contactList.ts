import {
  SearchDataProviderType,
  type SearchDataProvider,
  type SearchWidgetData,
} from '@/network/wire/search';
import { textOf } from '@/platform/json';
import { readPattern } from '@/platform/text/matches';
import { hasLetters, sanitizeMobileNumber, tenDigitsOf } from '@/platform/text/numbers';
import type { ContactDetails, ContactSection } from './ContactDetails';
import { findMatchesForSearch } from './findMatchesForSearch';

/** The purposes for which the user can choose a contact. */
export type ContactProviderType = 'SEND_MONEY' | 'RECHARGE' | 'WHITELISTED';

/** Everything that decides what a list of contacts shows. */
export interface ContactSources {
  dataProviders: SearchWidgetData['dataProviders'];
  /** Undefined until the user types something. */
  searchQuery?: string;
  /** The phone's contacts, or the people who can be invited. Empty without the permission. */
  contacts: readonly ContactDetails[];
  isFetchingContacts: boolean;
  /** People who are listed above the contacts. */
  suggestions: readonly ContactDetails[];
  hasPermission: boolean;
  hasCheckedForPermission: boolean;
  lookUp: LookUp;
}

/**
 * The search beyond the listed people, for the last text that matched none of them. Its results
 * stay in the list, below the people whom a later text matches.
 */
export interface LookUp {
  /** The text without spaces around it. They would otherwise start a new search. */
  text: string;
  /** The typed number, if the user can choose it although it belongs to no contact. */
  newNumber?: string;
  /** The query that the server has not answered yet. */
  question?: string;
  found: readonly ContactDetails[];
}

export const noLookUp: LookUp = { text: '', found: [] };

/**
 * Adds the people whom the server has found to the look-up that asked for them. If there is another
 * look-up by now, the answer is late and is ignored.
 */
export const takeAnswer = (
  current: LookUp,
  asked: LookUp,
  found: readonly ContactDetails[] = [],
): LookUp => (current === asked ? { ...current, question: undefined, found } : current);

export interface ContactList {
  sections: readonly ContactSection[];
  shows: 'CONTACTS' | 'PERMISSION_CARD' | 'SEARCHING' | 'NO_RESULT' | 'NOBODY' | 'LOADER';
  /** The card that asks for the permission is drawn over the list. */
  isCardOver: boolean;
  /** The caller has to pass this on in the sources of the next list. */
  lookUp: LookUp;
}

interface ListRules {
  /** Whether the card that asks for the permission is shown for this text if the app lacks it. */
  needsPermission: (text: string) => boolean;
  /**
   * Whether the card is drawn over the list, as long as somebody is listed, and not instead of it.
   */
  hasCardOver?: boolean;
  /** How people who are no contacts are found by their number. Without this, they aren't. */
  lookUp?: {
    offersNewNumber?: boolean;
    /** Builds the query for the server from a typed number. */
    question: (digits: string, query: string) => string;
    /** Whether the results stay in the list after the user has cleared the text. */
    staysWhenCleared: boolean;
  };
}

const rules: Readonly<Record<ContactProviderType, ListRules>> = {
  SEND_MONEY: {
    needsPermission: (text) => !/^\d+$/.test(sanitizeMobileNumber(text)),
    lookUp: { question: (digits) => digits, staysWhenCleared: true },
  },
  RECHARGE: {
    needsPermission: (text) => text === '',
    hasCardOver: true,
    lookUp: {
      offersNewNumber: true,
      question: (_, query) => query,
      staysWhenCleared: false,
    },
  },
  WHITELISTED: { needsPermission: () => true },
};

/** Decides who is listed under which headings, and what is shown if nobody is. */
export function listContacts(kind: ContactProviderType, sources: ContactSources): ContactList {
  const { dataProviders, searchQuery = '', contacts, suggestions } = sources;
  const text = searchQuery.trim();
  const matchesIn = (people: readonly ContactDetails[]) =>
    text ? findMatchesForSearch(text, people) : people;
  const source = findDataProviderByType(
    dataProviders,
    kind === 'WHITELISTED' ? 'CLIENT_CONTACT_WHITELIST' : 'LOCAL',
  );
  const above = matchesIn(suggestions);
  // Without this provider, the page has no action for a chosen contact.
  const below = source ? matchesIn(contacts) : [];
  const lookUp = nextLookUp(kind, sources, above.length + below.length > 0);

  const labelOf = (type: SearchDataProviderType) =>
    textOf(findDataProviderByType(dataProviders, type)?.sectionLabel);
  const sections = [
    { title: labelOf('PRE_FETCHED') || labelOf('CLIENT_CONTACT_PREFETCHED'), data: above },
    { title: textOf(source?.sectionLabel), data: below },
    { title: '', data: lookUp.found },
    { title: '', data: lookUp.newNumber ? [newNumberEntry(lookUp.newNumber, sources)] : [] },
  ].filter(({ data }) => data.length > 0);

  const { needsPermission, hasCardOver = false } = rules[kind];
  const isCardDue =
    sources.hasCheckedForPermission && !sources.hasPermission && needsPermission(text);
  const isCardOver = isCardDue && hasCardOver && sections.length > 0;
  const shows =
    isCardDue && !isCardOver
      ? 'PERMISSION_CARD'
      : sections.length > 0
        ? 'CONTACTS'
        : placeholderFor(kind, text, sources, lookUp);
  return { sections, shows, isCardOver, lookUp };
}

/** Returns the look-up for the current text. A new look-up drops the results of the last one. */
function nextLookUp(
  kind: ContactProviderType,
  { dataProviders, searchQuery = '', lookUp: last }: ContactSources,
  hasMatches: boolean,
): LookUp {
  const settings = rules[kind].lookUp;
  if (!settings) {
    return last;
  }
  const text = searchQuery.trim();
  if (!text && !settings.staysWhenCleared) {
    return noLookUp;
  }
  if (!text || hasMatches) {
    // An answer is no longer needed. A look-up without results is forgotten, so that it is made
    // again if the user types the same text again.
    const isOver = last.text !== '' && last.found.length === 0;
    return isOver ? { ...noLookUp, newNumber: last.newNumber } : last;
  }
  if (last.text === text) {
    return last;
  }
  const digits = digitsOf(text);
  const canFind = (type: SearchDataProviderType) =>
    digits !== '' &&
    readPattern(findDataProviderByType(dataProviders, type)?.regex)?.test(digits) === true;
  const isAsked =
    findDataProviderByType(dataProviders, 'SERVER')?.serverAction !== undefined &&
    canFind('SERVER');
  return {
    text,
    newNumber: settings.offersNewNumber && canFind('LOCAL_REGEX') ? digits : undefined,
    question: isAsked ? settings.question(digits, text) : undefined,
    found: [],
  };
}

/** Decides what is shown in place of an empty list. */
function placeholderFor(
  kind: ContactProviderType,
  text: string,
  { hasPermission, hasCheckedForPermission, isFetchingContacts }: ContactSources,
  { question }: LookUp,
): ContactList['shows'] {
  // People who match the text may still be loading. Without the permission, nobody is loaded.
  if (!hasCheckedForPermission || (hasPermission && isFetchingContacts)) {
    return 'LOADER';
  }
  if (!text) {
    return 'NOBODY';
  }
  const isPartOfNumber = rules[kind].lookUp && !hasLetters(text) && text.length < NUMBER_LENGTH;
  return question !== undefined || isPartOfNumber ? 'SEARCHING' : 'NO_RESULT';
}

const NUMBER_LENGTH = 10;

const newNumberEntry = (number: string, { dataProviders }: ContactSources): ContactDetails => ({
  id: '',
  name: NEW_NUMBER,
  number,
  // On a page with contacts, choosing the number runs the same action as choosing a contact.
  type: findDataProviderByType(dataProviders, 'LOCAL') ? undefined : 'LOCAL_REGEX',
});

/** Shown in place of a name. */
export const NEW_NUMBER = 'New number';

export const findDataProviderByType = (
  providers: SearchWidgetData['dataProviders'],
  type: SearchDataProviderType,
): SearchDataProvider | undefined =>
  Array.isArray(providers) ? providers.find((provider) => provider?.type === type) : undefined;

/**
 * Returns the digits by which a person is looked up. A foreign number or a UPI address gives an
 * empty text, because its digits alone could be the number of a stranger.
 */
export function digitsOf(text: string): string {
  const rest = text.replace('+91', '');
  return tenDigitsOf(text) ?? (/[+@]/.test(rest) ? '' : rest.replace(/\D/g, ''));
}

/** Tells from its providers what a search for contacts is for. */
export function getContactProviderType(
  providers: SearchWidgetData['dataProviders'],
): ContactProviderType {
  const given = Array.isArray(providers) ? providers : [];
  if (given.some((provider) => provider?.searchAction?.screenType === 'Recharge')) {
    return 'RECHARGE';
  }
  return findDataProviderByType(given, 'CLIENT_CONTACT_WHITELIST') ? 'WHITELISTED' : 'SEND_MONEY';
}
