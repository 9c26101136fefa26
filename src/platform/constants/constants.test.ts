/*
 * Pins the card, phone number and link patterns and the two tables that replace remote pictures.
 * Inputs sit just inside and just outside each limit, so that a loosened or tightened pattern
 * fails here.
 */
import { IconNameToIconComponentMapping } from './IconNameToIconComponentMapping';
import { ImageNameToImageAssetMapping } from './ImageNameToImageAssetMapping';
import { BRANCH_SDK_REFERRAL_DOMAIN_REGEX } from './linkPatterns';
import { INDIAN_MOBILE_NUMBER_REGEX, RUPAY_PATTERN, VISA_PATTERN } from './numberPatterns';
import { staticImage } from './staticImage';

describe('RUPAY_PATTERN', () => {
  // Both ends of each range are inclusive: 606985 and 607984 are accepted, 607985 is not.
  const ranges = [
    [508_500, 508_999],
    [606_985, 607_984],
    [607_990, 608_879],
    [652_150, 653_159],
  ] as const;

  test('takes exactly the issuer prefixes of the ranges', () => {
    const wrong = [];
    // Tries all 900,000 six-digit prefixes, each filled up to sixteen digits. Mismatches are
    // collected, so a failure lists each wrong prefix.
    for (let prefix = 100_000; prefix < 1_000_000; prefix++) {
      const expected = ranges.some(([first, last]) => prefix >= first && prefix <= last);
      if (RUPAY_PATTERN.test(`${prefix}0123456789`) !== expected) wrong.push(prefix);
    }
    expect(wrong).toEqual([]);
  });

  // These prefixes all lie in accepted ranges, so only the length of 15 or 17 digits, or the
  // trailing space, can cause the refusal.
  test('takes sixteen digits only', () => {
    expect(RUPAY_PATTERN.test('652150012345678')).toBe(false);
    expect(RUPAY_PATTERN.test('65215001234567890')).toBe(false);
    expect(RUPAY_PATTERN.test('5085000123456789 ')).toBe(false);
  });
});

// Visa numbers have 13 or 16 digits, nothing between. Mobile numbers are ten bare digits, so a
// country code, leading zero or space must be removed beforehand.
test.each([
  [VISA_PATTERN, '4000000000000', true],
  [VISA_PATTERN, '40000000000000', false],
  [VISA_PATTERN, '400000000000000', false],
  [VISA_PATTERN, '4000000000000000', true],
  [INDIAN_MOBILE_NUMBER_REGEX, '6000000000', true],
  [INDIAN_MOBILE_NUMBER_REGEX, '5999999999', false],
  [INDIAN_MOBILE_NUMBER_REGEX, '+919876543210', false],
  [INDIAN_MOBILE_NUMBER_REGEX, '09876543210', false],
  [INDIAN_MOBILE_NUMBER_REGEX, '98765 43210', false],
])('%s against %s', (pattern, text, expected) => {
  expect(pattern.test(text)).toBe(expected);
});

test('referral links are told by their host', () => {
  const isReferral = (address: string) =>
    BRANCH_SDK_REFERRAL_DOMAIN_REGEX.some((pattern) => pattern.test(address));
  expect(isReferral('https://kavora.links.example/invite')).toBe(true);
  // A hyphen in place of the dot would match if the pattern left its dot unescaped.
  expect(isReferral('https://kavora-links.example/invite')).toBe(false);
  expect(isReferral('http://kavora.links.example/invite')).toBe(false);
});

test('remote pictures are replaced by exact address alone, and by one table only', () => {
  const source = staticImage('app/self_pay.png');
  expect(IconNameToIconComponentMapping.get(source)).toBe('UserUpLight');
  expect(IconNameToIconComponentMapping.get(`${source}?v=2`)).toBeUndefined();
  // Two paths that gave the same address would collapse into one map entry, which the sizes
  // reveal.
  expect(IconNameToIconComponentMapping.size).toBe(69);
  expect(ImageNameToImageAssetMapping.size).toBe(42);
  const inBoth = [...ImageNameToImageAssetMapping.keys()].filter((address) =>
    IconNameToIconComponentMapping.has(address),
  );
  expect(inBoth).toEqual([]);
});
