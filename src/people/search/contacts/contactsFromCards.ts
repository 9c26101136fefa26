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
 * The people whom cards name. The cards of a recharge name the number in their title, and without
 * the permission to read contacts only the first of them counts: the user's own.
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
    return isSomebody(person)
      ? { ...detailsOf(card, person, type), next, title, description, style }
      : [];
  });
}

/**
 * The same people with the user's last payment with each, as far as one is known. A ledger that
 * can't be read fails the whole call.
 */
export function getContactDetailsFromPrimitiveCardWithLastTxn(
  cards: readonly SearchResultCard[],
  type: SearchDataProviderType,
  findContact: FindContact,
): Promise<ContactDetails[]> {
  const findVpa = createVpaFinder();
  const named = cards.filter((card) => isSomebody(payee(card)));
  return Promise.all(
    named.map(async (card) => {
      const { name, number } = payee(card);
      const details = detailsOf(card, { name: name || number, number }, type);
      const held = timed(find(findContact, number)?.latestTransaction);
      const latestTransaction = held ?? timed(await newestWith(card, details, findVpa));
      return { ...details, latestTransaction };
    }),
  );
}

/** People are named as in the phone book, where they are in it. */
export function getContactName(
  contacts: readonly ContactDetails[],
  findContact: FindContact,
): ContactDetails[] {
  return contacts.map((contact) => {
    const known = find(findContact, contact.number);
    return known
      ? {
          ...contact,
          name: known.name,
          photoUri: contact.photoUri || known.photoUri,
          type: contact.type ?? 'LOCAL',
          latestTransaction: timed(known.latestTransaction) ?? contact.latestTransaction,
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

/** "Asha Rao • 9000000001", or a number alone. The blanks stay. */
function rechargedPerson({ title }: PrimitiveCard): Person {
  const text = textOf(title?.value?.text);
  const [name, number] = text.split('•');
  return number === undefined ? { name: null, number: text } : { name, number };
}

/** A damaged card would be an empty row, and choosing it a payment to nobody. */
const isSomebody = ({ name, number }: Person) => Boolean(name || number);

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

/** A payment without a time is none: nothing could be said of it. */
const timed = (transaction: Transaction | null | undefined) =>
  transaction?.epochTimestamp ? transaction : undefined;

/** Cards may have blanks around a number. */
function find(findContact: FindContact, number = '') {
  const text = number.trim();
  return text ? findContact(text) : undefined;
}

async function newestWith(
  card: SearchResultCard,
  { name, number = '', type }: ContactDetails,
  findVpa: (mobile: string) => Promise<string | undefined>,
): Promise<Transaction | undefined> {
  // The ledger also holds payments whose other side has no address.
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

/** Looks in memory first, and reads the table once at most. */
function createVpaFinder(): (mobile: string) => Promise<string | undefined> {
  let stored: Promise<ReadonlyMap<string, string>> | undefined;
  const readStored = async () =>
    new Map(
      (await MobileToVpaRepository.allMobileToVPAs()).map(({ mobile, vpa }) => [mobile, vpa]),
    );
  return async (mobile) => {
    const held = MobileToVpaCacheMap.readVpaForMobile(mobile)?.vpa;
    return held || (await (stored ??= readStored())).get(mobile);
  };
}
