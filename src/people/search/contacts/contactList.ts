import {
  SearchDataProviderType,
  type SearchDataProvider,
  type SearchWidgetData,
} from '@/network/wire/search';
import { textOf } from '@/platform/json';
import { readPattern } from '@/platform/text/matches';
import { sanitizeMobileNumber, tenDigitsOf } from '@/platform/text/numbers';
import type { ContactDetails, ContactSection } from './ContactDetails';
import { findMatchesForSearch, hasLetters } from './findMatchesForSearch';

/** What people choose a contact for. */
export type ContactProviderType = 'SEND_MONEY' | 'RECHARGE' | 'WHITELISTED';

/** What a list of contacts is made of. */
export interface ContactSources {
  dataProviders: SearchWidgetData['dataProviders'];
  /** Absent until something is typed. */
  searchQuery?: string;
  /** Of the phone, or those who can be invited; nobody without the permission. */
  contacts: readonly ContactDetails[];
  isFetchingContacts: boolean;
  /** Stand above the contacts. */
  suggestions: readonly ContactDetails[];
  hasPermission: boolean;
  hasCheckedForPermission: boolean;
  lookUp: LookUp;
}

/** What has come of the last text that fitted nobody. It stays below those whom a later text fits. */
export interface LookUp {
  /** That text, without the blanks around it: they ask nobody anew. */
  text: string;
  /** A number that can be chosen as it was typed. */
  newNumber?: string;
  /** What the server is being asked. */
  question?: string;
  found: readonly ContactDetails[];
}

export const noLookUp: LookUp = { text: '', found: [] };

/**
 * The present look-up, with whom the server has found for the one that asked. Late answers are to
 * questions that nobody asks any more.
 */
export const takeAnswer = (
  present: LookUp,
  asked: LookUp,
  found: readonly ContactDetails[] = [],
): LookUp => (present === asked ? { ...present, question: undefined, found } : present);

export interface ContactList {
  sections: readonly ContactSection[];
  shows: 'CONTACTS' | 'PERMISSION_CARD' | 'SEARCHING' | 'NO_RESULT' | 'NOBODY' | 'LOADER';
  /** The card that asks for the permission lies over what is shown. */
  isCardOver: boolean;
  /** To be kept: the next list starts from it. */
  lookUp: LookUp;
}

interface ListRules {
  /** Without the permission the text can't be looked up, and the card that asks for it is due. */
  needsPermission: (text: string) => boolean;
  hasCardOver?: boolean;
  /** Whoever is no contact can be found by their number. */
  lookUp?: {
    offersNewNumber?: boolean;
    /** What the server gets of a typed number. */
    question: (digits: string, query: string) => string;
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

/** Who is listed, under which headings, and what stands in their place while there is nobody. */
export function listContacts(kind: ContactProviderType, sources: ContactSources): ContactList {
  const { dataProviders, searchQuery = '', contacts, suggestions } = sources;
  const text = searchQuery.trim();
  const fitting = (people: readonly ContactDetails[]) =>
    text ? findMatchesForSearch(text, people) : people;
  const source = findDataProviderByType(
    dataProviders,
    kind === 'WHITELISTED' ? 'CLIENT_CONTACT_WHITELIST' : 'LOCAL',
  );
  const above = fitting(suggestions);
  // Choosing them would lead nowhere on a page without this source.
  const below = source ? fitting(contacts) : [];
  const lookUp = followText(kind, sources, above.length + below.length > 0);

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
        : standIn(kind, text, sources, lookUp);
  return { sections, shows, isCardOver, lookUp };
}

/** The look-up that belongs to the text. Each new one first drops what the former has found. */
function followText(
  kind: ContactProviderType,
  { dataProviders, searchQuery = '', lookUp: held }: ContactSources,
  hasMatches: boolean,
): LookUp {
  const settings = rules[kind].lookUp;
  if (!settings) {
    return held;
  }
  const text = searchQuery.trim();
  if (!text && !settings.staysWhenCleared) {
    return noLookUp;
  }
  if (!text || hasMatches) {
    // Nobody waits for an answer any more, and a look-up without one is made again.
    const isOver = held.text !== '' && held.found.length === 0;
    return isOver ? { ...noLookUp, newNumber: held.newNumber } : held;
  }
  if (held.text === text) {
    return held;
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
    question: isAsked ? settings.question(digits, searchQuery) : undefined,
    found: [],
  };
}

/** What stands in the place of a list without anybody. */
function standIn(
  kind: ContactProviderType,
  text: string,
  { hasPermission, hasCheckedForPermission, isFetchingContacts }: ContactSources,
  { question }: LookUp,
): ContactList['shows'] {
  // Whom the text fits may still come. Without the permission nobody comes.
  if (!hasCheckedForPermission || (hasPermission && isFetchingContacts)) {
    return 'LOADER';
  }
  if (!text) {
    return 'NOBODY';
  }
  const isNumberBegun = rules[kind].lookUp && !hasLetters(text) && text.length < NUMBER_LENGTH;
  return question !== undefined || isNumberBegun ? 'SEARCHING' : 'NO_RESULT';
}

const NUMBER_LENGTH = 10;

const newNumberEntry = (number: string, { dataProviders }: ContactSources): ContactDetails => ({
  id: '',
  name: NEW_NUMBER,
  number,
  // Choosing it does what choosing a contact does, where the page has contacts.
  type: findDataProviderByType(dataProviders, 'LOCAL') ? undefined : 'LOCAL_REGEX',
});

/** Stands in the place of a name. */
export const NEW_NUMBER = 'New number';

export const findDataProviderByType = (
  providers: SearchWidgetData['dataProviders'],
  type: SearchDataProviderType,
): SearchDataProvider | undefined =>
  Array.isArray(providers) ? providers.find((provider) => provider?.type === type) : undefined;

/**
 * The digits by which somebody is looked up. A foreign number or a UPI address has none: its digits
 * alone would be the number of a stranger.
 */
export function digitsOf(text: string): string {
  const rest = text.replace('+91', '');
  return tenDigitsOf(text) ?? (/[+@]/.test(rest) ? '' : rest.replace(/\D/g, ''));
}

/** Which list serves a search: the first that its sources ask for. */
export function getContactProviderType(
  providers: SearchWidgetData['dataProviders'],
): ContactProviderType {
  const given = Array.isArray(providers) ? providers : [];
  if (given.some((provider) => provider?.searchAction?.screenType === 'Recharge')) {
    return 'RECHARGE';
  }
  return findDataProviderByType(given, 'CLIENT_CONTACT_WHITELIST') ? 'WHITELISTED' : 'SEND_MONEY';
}
