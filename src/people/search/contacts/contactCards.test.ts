/*
 * Checks the texts, photo, avatar, last payment and button action of the cards built from a
 * contact. Most tests call a card builder directly and compare a few fields of the result. The
 * photo test loads the module separately for a chosen system, because the source of a photo
 * depends on it.
 */
import { loadAs } from '@/testing/phoneVariants';
import { getDefaultRenderCard, getRechargeRenderCard, renderCard } from './contactCards';
import type { ContactDetails } from './ContactDetails';

const ravi: ContactDetails = { name: 'Ravi Menon', number: '+91 98765 00001' };
const recharged: ContactDetails = {
  type: 'PRE_FETCHED',
  number: ' 9000000001',
  description: { value: { text: 'Airtel prepaid' } },
};

// Trimmed, "Asha Menon" has 10 letters and is cut to 8 with two dots, while "Asha Rao" has exactly
// 8 and stays whole. Without a name, the number stands alone, with no bullet.
test.each<[ContactDetails, string, string]>([
  [{ ...recharged, name: 'Asha Menon ' }, 'Asha Men.. • 9000000001', 'Airtel prepaid'],
  [{ ...recharged, name: 'Asha Rao ' }, 'Asha Rao • 9000000001', 'Airtel prepaid'],
  [{ ...recharged, name: null }, '9000000001', 'Airtel prepaid'],
  [ravi, 'Ravi Menon', '+91 98765 00001'],
])('the recharge card of %j shows %j and %j', (contact, title, description) => {
  const card = getRechargeRenderCard(contact);
  expect([card.title?.value?.text, card.description?.value?.text]).toEqual([title, description]);
});

test.each<[ContactDetails, 'ios' | 'android', string, number]>([
  [{ photoUri: 'Qk0=' }, 'ios', 'data:image/jpeg;base64,Qk0=', 40],
  [{ photoUri: 'Qk0=', type: 'PRE_FETCHED' }, 'ios', 'data:image/jpeg;base64,Qk0=', 40],
  [{ photoUri: 'content://1' }, 'android', 'content://1', 40],
  [{ photoUri: 'file:///1.png' }, 'ios', 'file:///1.png', 40],
  [
    { photoUri: 'https://a/b.png', isPhotoOfCard: true, type: 'SERVER' },
    'ios',
    'https://a/b.png',
    20,
  ],
])('the photo of %j on %s has the source %j and the width %d', (contact, system, source, width) => {
  // `Qk0=` has no colon, so on iOS it counts as picture data and gets the `data:` prefix. Sources
  // with a colon pass through unchanged.
  const cards = loadAs(system, () => require('./contactCards') as typeof import('./contactCards'));
  expect(cards.getDefaultRenderCard(contact).icon).toMatchObject({ source, width });
});

test('a contact without a photo has an avatar with the initial of their name', () => {
  // The name is trimmed before its first character is taken. The Hindi name gives its first letter
  // without the vowel sign, which is a separate code point.
  const initialOf = (name?: string) => getDefaultRenderCard({ name }).avatar?.charToShow;
  expect([' farhan', 'मीरा', undefined].map(initialOf)).toEqual(['F', 'म', undefined]);
});

test('a last payment without a time is not shown', () => {
  const linesOf = (epochTimestamp: number) =>
    getDefaultRenderCard({
      ...ravi,
      latestTransaction: { epochTimestamp, amount: 600 } as ContactDetails['latestTransaction'],
    }).body?.length;
  // A time of 0 is falsy, so no body is built, while 1 is enough for one row.
  expect([linesOf(0), linesOf(1)]).toEqual([undefined, 1]);
});

test('the button of a card tells the server the name by which the user knows the contact', () => {
  const action = { type: 'PAY', params: { requestContext: { type: 'KVUPI__SEND_MONEY' } } };
  const contact = { ...ravi, name: ' Ravi ', next: { value: { title: 'Pay' }, action } };
  expect(getDefaultRenderCard(contact).next?.action).toEqual({
    type: 'PAY',
    params: { requestContext: { type: 'KVUPI__SEND_MONEY', name: 'Ravi' } },
  });
  const invited = renderCard.WHITELISTED({ ...ravi, sanitizedNumber: '9876500001' });
  expect(invited.next?.action?.params).toEqual({ receiverPhoneNo: '9876500001' });
});
