/*
 * Checks that payment addresses and shop codes are read into the right payee, amount and amount
 * lock, and that the development backend reads the same from them. Two tables hold fixed texts,
 * two tests cover failed reading and the helpers for addresses, and the last group makes random
 * texts from a seed. What was reported is read back from the calls that the simulated phone has
 * recorded.
 */
import { phone } from '@/native/simulated/phone';
import { getQrType } from '@/platform/text/paymentTexts';
import { createRandom } from '@/testing/createRandom';
import { readPaymentText } from '../../../backend/codes/paymentText';
import { qrParser, type QrParsedData } from './qrParser';
import { checkIfUpswingQrString, getUpiRequestId } from './upiUri';

// The tests compare whole lists of reports and events, so anything left over from an earlier test
// would make them fail.
beforeEach(() => phone.restart());

const reports = () => phone.calls('FirebaseCrashlytics', 'recordError').map(({ args }) => args[0]);

const shop = 'upi://pay?pa=shop.acme@okbizaxis';

/** The development backend reads codes with its own parser. It has to pay what the app shows. */
function expectSameFromBackend(text: string): void {
  const { vpa, amount, minimumAmount, amountDisabled, remarks } = qrParser(text, getQrType(text));
  // The name isn't compared, as `toEqual` treats a property that is `undefined` like a missing
  // one. For the same reason, a text for which `qrParser` returns `{}` must give no values in the
  // backend either.
  expect({ ...readPaymentText('SCAN', text), name: undefined }).toEqual({
    vpa,
    amount,
    minimumAmount,
    amountDisabled,
    remarks,
  });
}

// Rows list only the fields that matter to them. An amount of 500 with a minimum of 100 can be
// changed, but a minimum of "500.00" is the same number and leaves it locked. The handle is looked
// up as written, so `YBL` isn't found, while the user part is put in lower case first, so `Q123`
// matches.
test.each<[string, QrParsedData]>([
  [
    `${shop}&pn=ACME%20STORES&mc=5413&am=150.00&tn=Tea+%26+milk&purpose=00&mode=02`,
    {
      vpa: 'shop.acme@okbizaxis',
      name: 'Acme Stores',
      mcc: '5413',
      amount: '150.00',
      amountDisabled: true,
      remarks: 'Tea & milk',
      remarksDisabled: true,
      purposeCode: '00',
      initiationMode: '02',
    },
  ],
  // The amount
  [`${shop}&am=500&mam=100`, { amount: '500', minimumAmount: '100', amountDisabled: false }],
  [`${shop}&am=500&mam=500.00`, { amountDisabled: true }],
  [`${shop}&am=0`, { amountDisabled: false }],
  [`${shop}&am=1,500.50`, { amountDisabled: true }],
  [`${shop}&am=12,50`, { amountDisabled: false }],
  [`${shop}&am=1&am=2&tn=`, { amount: '2', remarksDisabled: false }],
  // The payee
  [`${shop}&pa=grocer@kavora`, { vpa: 'grocer@kavora' }],
  ['zeni://pay?pa=grocer%40kavora', { vpa: 'grocer@kavora' }],
  // The title of a payee without a name
  ['upi://pay?pa=Q123@ybl&mc=5413', { name: 'PhonePe merchant' }],
  ['upi://pay?pa=ravi@ybl&mc=5413', { name: 'Merchant' }],
  ['upi://pay?pa=q123@YBL&mc=5413', { name: 'Merchant' }],
  ['upi://pay?pa=q123@ybl@ybl', { name: '' }],
  ['upi://pay?pa=a@constructor', { name: '' }],
  ['upi://pay?pa=q123@ybl&mc=0000', { name: '' }],
  ['upi://pay', { vpa: undefined, name: '', amountDisabled: false }],
])('the payment address %s is read as %j', (text, expected) => {
  expect(qrParser(text, 'UPI_QR')).toMatchObject(expected);
  expectSameFromBackend(text);
});

/**
 * Writes the tag, a length of two digits and the value: `field('52', '5413')` gives `52045413`. A
 * value must stay under 100 characters, or its length would take three digits.
 */
const field = (tag: string, value: string) =>
  `${tag}${String(value.length).padStart(2, '0')}${value}`;
const start = '000201010211';
/**
 * These are exactly the 13 characters that `readBharatQr` cuts off tag 08, so `a@b` is left as the
 * payee.
 */
const bankData = 'HDFC000123400';

// If a tag comes twice, its last value counts. A length that goes beyond the end of the text, as
// in `5299541`, takes what is left.
test.each<[string, QrParsedData]>([
  [
    '00020101021126440010A0000005240119shop.acme@okbizaxis020310052045413530335654035005802IN5911ACME STORES6004PUNE62060802006304ABCD',
    {
      vpa: 'shop.acme@okbizaxis',
      name: 'Acme Stores',
      mcc: '5413',
      amount: '500',
      minimumAmount: '100',
      amountDisabled: false,
      remarksDisabled: false,
      purposeCode: '00',
      initiationMode: '11',
    },
  ],
  [start + field('08', `${bankData}a@b`) + field('26', field('01', '')), { vpa: 'a@b' }],
  [start + field('52', '5413'), { vpa: undefined, name: 'Merchant' }],
  // Reading stops at a tag that the table doesn't have, in a template as in the whole code.
  [start + field('26', '2900010201') + field('52', '5413'), { vpa: undefined, mcc: '5413' }],
  [`${start}2900${field('52', '5413')}`, { initiationMode: '11', mcc: undefined }],
  // A length that isn't a number counts as 0.
  [`${start}54-5${field('52', '5413')}${field('52', '5411')}`, { amount: '', mcc: '5411' }],
  [`${start}5299541`, { mcc: '541' }],
])('the shop code %s is read as %j', (text, expected) => {
  expect(qrParser(text, 'BHARAT_QR')).toMatchObject(expected);
  expectSameFromBackend(text);
});

test('a text that can’t be read gives no payee and is reported', () => {
  expect(qrParser('upi://pay:x', 'UPI_QR')).toEqual({});
  expect(reports()).toEqual([
    {
      name: 'UPI_QR_PARSE_FAIL',
      stack: 'qrParser',
      message: expect.stringMatching(/^{.*Invalid URL.*} upi:\/\/pay:x$/),
    },
  ]);
});

test('a payment address tells whether the card program sent it, and its reference', () => {
  expect(checkIfUpswingQrString(`${shop}&usw-pc=KVRA`)).toBe(true);
  expect(checkIfUpswingQrString(`${shop}&usw-pc=kvra`)).toBe(false);
  expect(getUpiRequestId(`${shop}&tr=R1`)).toBe('R1');
  expect([phone.events, reports()]).toEqual([[], []]);

  // The address can be read but its reference is empty, so the result is `undefined` and one event
  // goes to both services.
  expect(getUpiRequestId(`${shop}&tr=`)).toBeUndefined();
  expect(phone.events).toMatchObject([
    { service: 'VurorovInsight', name: 'BACKGROUND_APP_OPENED_VIA_DEEPLINK' },
    { service: 'NewRelicAgent', type: 'INTENT_EVENT', attributes: { url: `${shop}&tr=` } },
  ]);
  expect([checkIfUpswingQrString('upi'), getUpiRequestId('upi')]).toEqual([false, undefined]);
  expect(reports().map((report) => (report as Error).name)).toEqual([
    'UPI_QR_PARSE_FAIL_CHECK_UPSWING',
    'Failed  to get UPI Request id',
  ]);
});

const { SEED = 1 } = process.env;

/** `SEED=7 jest src/money/scan/qrParser` tries other texts. */
describe(`random texts from seed ${SEED}`, () => {
  // Both tests draw from this one sequence, so the second gets other texts if it runs without the
  // first.
  const random = createRandom(Number(SEED));
  const roll = (sides: number) => Math.floor(random() * sides);
  const textOf = (pieces: readonly string[], most: number) =>
    Array.from({ length: roll(most + 1) }, () => pieces[roll(pieces.length)]).join('');

  test('any text is read without an error, and as the backend reads it', () => {
    const pieces =
      '26 62 08 29 00 99 -1 1e pa= am= & ? % %E0 %00 + @ ybl # : / न \ud83d \n __proto__='.split(
        ' ',
      );
    for (let round = 0; round < 2000; round += 1) {
      const rest = textOf(pieces, 30);
      for (const text of [rest, `upi://pay?${rest}`, `000201${rest}`]) {
        expect(() => qrParser(text, getQrType(text))).not.toThrow();
        if (['UPI_QR', 'BHARAT_QR'].includes(getQrType(text) ?? '')) {
          expectSameFromBackend(text);
        }
      }
    }
  });

  test('the values that a code was made of are read from it unchanged', () => {
    // `Array.from` keeps the emoji whole; `encodeURIComponent` would throw on half of it.
    const letters = Array.from('aZ09 .-@&=?+%#/:न😀');
    for (let round = 0; round < 500; round += 1) {
      // The leading letter keeps the payee from being empty, as `readBharatQr` would then turn to
      // tag 08.
      const vpa = `a${textOf(letters, 8)}`;
      const texts = Array.from({ length: 5 }, () => textOf(letters, 8));
      const [mcc = '', amount = '', minimumAmount = '', purposeCode = '', initiationMode = ''] =
        texts;
      const given = { vpa, mcc, amount, minimumAmount, purposeCode, initiationMode };

      const address = Object.entries({
        pa: vpa,
        mc: mcc,
        am: amount,
        mam: minimumAmount,
        purpose: purposeCode,
        mode: initiationMode,
      }).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
      expect(qrParser(`upi://pay?${address.join('&')}`, 'UPI_QR')).toMatchObject(given);

      // Nothing is escaped here, unlike in the address, because the lengths tell where each value
      // ends.
      const code = [
        field('01', initiationMode),
        field('26', field('01', vpa) + field('02', minimumAmount)),
        field('52', mcc),
        field('54', amount),
        field('62', field('08', purposeCode)),
      ];
      expect(qrParser(`000201${code.join('')}`, 'BHARAT_QR')).toMatchObject(given);
    }
  });
});
