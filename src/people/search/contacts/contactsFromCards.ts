import type { Transaction } from '@/db/tables';
import type { PrimitiveCard } from '@/network/wire/card';
import type { SearchDataProviderType, SearchResultCard } from '@/network/wire/search';
import type { FindContact } from '@/people/contacts/ContactsSlice';
import { MobileToVpaCacheMap, MobileToVpaRepository } from '@/people/payees/MobileToVpaDataStore';
import { isRecord, textOf, textOrNone } from '@/platform/json';
import { tenDigitsOf } from '@/platform/text/numbers';
import { makeUpcall } from '@/platform/upcalls/makeUpcall';
import type { ContactDetails } from './ContactDetails';

/**
 * Reads the people from cards. Cards for recharges have the number in their title. Without the
 * permission to read contacts, only the first of these cards is used, which is the user's own.
 */
export function getContactDetailsFromPrimitiveCard(
  cards: readonly SearchResultCard[],
  type: SearchDataProviderType,
  isRecharge = false,
  hasPermission = true,
): ContactDetails[] {
  const shown = isRecharge && !hasPermission ? cards.slice(0, 1) : cards;
  return shown.flatMap((card) => {
    const { next, title, description, style } = card;
    const person = isRecharge ? rechargedPerson(card) : payee(card);
    return hasIdentity(person)
      ? { ...detailsOf(card, person, type), next, title, description, style }
      : [];
  });
}

/**
 * Reads the people from cards, and adds the last payment between the user and each of them, if
 * there is one. The call fails if the ledger can't be read.
 */
export function getContactDetailsFromPrimitiveCardWithLastTxn(
  cards: readonly SearchResultCard[],
  type: SearchDataProviderType,
  findContact: FindContact,
): Promise<ContactDetails[]> {
  const findVpa = createVpaFinder();
  const named = cards.filter((card) => hasIdentity(payee(card)));
  return Promise.all(
    named.map(async (card) => {
      const { name, number } = payee(card);
      const details = detailsOf(card, { name: name || number, number }, type);
      const known = ifDated(findByNumber(findContact, number)?.latestTransaction);
      const latestTransaction = known ?? ifDated(await readLastPayment(card, details, findVpa));
      return { ...details, latestTransaction };
    }),
  );
}

/** Gives people the name that they have in the phone book. Others keep the name of their card. */
export function getContactName(
  contacts: readonly ContactDetails[],
  findContact: FindContact,
): ContactDetails[] {
  return contacts.map((contact) => {
    const known = findByNumber(findContact, contact.number);
    return known
      ? {
          ...contact,
          name: known.name,
          photoUri: contact.photoUri || known.photoUri,
          type: contact.type ?? 'LOCAL',
          latestTransaction: ifDated(known.latestTransaction) ?? contact.latestTransaction,
        }
      : contact;
  });
}

interface Person {
  name?: string | null;
  number: string;
}

const payee = ({ title, description }: PrimitiveCard): Person => ({
  name: textOrNone(title?.value?.text),
  number: textOf(description?.value?.text),
});

/** Reads "Asha Rao • 9000000001" or a number alone. Spaces are kept. */
function rechargedPerson({ title }: PrimitiveCard): Person {
  const text = textOf(title?.value?.text);
  const [name, number] = text.split('•');
  return number === undefined ? { name: null, number: text } : { name, number };
}

/** Without this check, a damaged card would be an empty row, and choosing it would pay nobody. */
const hasIdentity = ({ name, number }: Person) => Boolean(name || number);

function detailsOf(
  { icon, description, requestContext }: SearchResultCard,
  { name, number }: Person,
  type: SearchDataProviderType,
): ContactDetails {
  const photoUri = (isRecord(icon) && textOf(icon.source)) || undefined;
  const payment = requestContext?.requestContext;
  return {
    id: `${name ?? ''}_${number}`,
    name,
    number,
    photoUri,
    isPhotoOfCard: photoUri !== undefined,
    type,
    action: description?.action,
    requestContext: isRecord(payment) ? payment : undefined,
  };
}

/** Drops a payment without a time, because nothing could be shown about it. */
const ifDated = (transaction: Transaction | null | undefined) =>
  transaction?.epochTimestamp ? transaction : undefined;

/** The number of a card may have spaces around it. */
function findByNumber(findContact: FindContact, number = '') {
  const text = number.trim();
  return text ? findContact(text) : undefined;
}

async function readLastPayment(
  card: SearchResultCard,
  { name, number = '', type }: ContactDetails,
  findVpa: (mobile: string) => Promise<string | undefined>,
): Promise<Transaction | undefined> {
  // An empty number would find payments whose other party has no address.
  if (!number) {
    return undefined;
  }
  if (type === 'SERVER') {
    return (await makeUpcall('getTransactionByVpaORMobileNumber', number))?.[0];
  }
  if (card.type === 'KVUPI__SELF_PAY' || name === 'Self pay') {
    return undefined;
  }
  const mobile = tenDigitsOf(number) ?? number;
  const vpa = await findVpa(mobile);
  return vpa
    ? (await makeUpcall('getTransactionByVpaORMobileNumber', vpa, mobile))?.[0]
    : undefined;
}

/** Looks for a VPA in memory first, and reads the table at most once. */
function createVpaFinder(): (mobile: string) => Promise<string | undefined> {
  let stored: Promise<ReadonlyMap<string, string>> | undefined;
  const readStored = async () =>
    new Map(
      (await MobileToVpaRepository.allMobileToVPAs()).map(({ mobile, vpa }) => [mobile, vpa]),
    );
  return async (mobile) => {
    const known = MobileToVpaCacheMap.readVpaForMobile(mobile)?.vpa;
    return known || (await (stored ??= readStored())).get(mobile);
  };
}
