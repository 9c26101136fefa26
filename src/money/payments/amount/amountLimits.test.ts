/*
 * Checks the limits of a payment's amount twice: as the messages that a user would get, and as the
 * bare numbers in the comparison rules. Each test calls `holdRemoteSettings` before it builds
 * rules, because the limits are read from the remote settings at that moment. The numbers come
 * back in the order of the rules, the lowest amount first and the highest, if there is one, last.
 */
import { MAXIMUM_ALLOWED_AMOUNT_COMPLIANCE_CONFIG } from '@/platform/remoteConfig/defaults';
import { validator } from '@/serverPages/forms/fieldErrors';
import { holdRemoteSettings } from '@/testing/remoteSettings';
import { getAmountValidationRules } from './amountLimits';

/**
 * The type of the parameter isn't exported, so it is taken from the function and follows its
 * changes.
 */
type Payment = Parameters<typeof getAmountValidationRules>[0];

/** The lowest and the highest amount that can be paid. */
const boundsOf = (payment: Payment) =>
  getAmountValidationRules(payment).flatMap(({ compareWithValue }) => compareWithValue ?? []);

test('an amount outside of its limits gets a message', () => {
  holdRemoteSettings();
  const rules = getAmountValidationRules({ amount: '50000.5', minimumAmount: '100', mcc: '5413' });
  const errorsOf = (amount: string) => validator(amount, rules);
  expect(errorsOf('100')).toEqual([]);
  expect(errorsOf('50000.5')).toEqual([]);
  expect(errorsOf('99.99')).toEqual(['Amount cannot be less than ₹100.00']);
  expect(errorsOf('50000.51')).toEqual(['Amount cannot be more than ₹50,000.50']);
  // A zero breaks two rules. The pattern wants a first digit from 1 to 9 and has no message, which
  // gives the empty text, and the minimum adds the second one.
  expect(errorsOf('0')).toEqual(['', 'Amount cannot be less than ₹100.00']);
});

// In the last row but one, the payee allows 10 to 1,000,000. The limit of the category lowers the
// top to 100,000, and a code from the gallery lowers it again to 2,000. An amount equal to its
// minimum sets no limits at all.
test.each<[Payment, camera: number[], gallery: number[]]>([
  [{}, [0, 100_000], [0, 2000]],
  [{ mcc: '8011' }, [0, 500_000], [0, 2000]],
  [{ mcc: '6211' }, [0, 200_000], [0, 2000]],
  [{ minimumAmount: '250' }, [250, 100_000], [250, 2000]],
  [{ amount: '500' }, [0, 100_000], [0, 2000]],
  [{ amount: '500', minimumAmount: '500' }, [0, 100_000], [0, 2000]],
  [{ amount: '500', minimumAmount: '100' }, [100, 500], [100, 500]],
  [{ amount: '1000000', minimumAmount: '10' }, [10, 100_000], [10, 2000]],
  [{ amount: 'much', minimumAmount: 'little' }, [0, 100_000], [0, 2000]],
])('the limits of %j are %j, and %j for a code from the gallery', (payment, camera, gallery) => {
  holdRemoteSettings();
  expect(boundsOf(payment)).toEqual(camera);
  expect(boundsOf({ ...payment, source: 'GALLERY' })).toEqual(gallery);
});

// In the last row, the payee's own top is 500, yet the matching network rule replaces it with
// 500,000.
test.each<[Payment, cap: number]>([
  [{ mcc: '6211', purposeCode: '01' }, 500_000],
  [{ mcc: '6211', purposeCode: '01', initiationMode: '12' }, 200_000],
  [{ mcc: '8011', initiationMode: '12' }, 200_000],
  [{ mcc: '5411', purposeCode: '15' }, 200_000],
  [{ mcc: '5969', purposeCode: '15' }, 100_000],
  [{ purposeCode: '15' }, 100_000],
  [{ mcc: '6211', purposeCode: '25', amount: '500', minimumAmount: '100' }, 500_000],
])('the rules of the payment network limit %j to ₹%d', (payment, cap) => {
  const max_allowed_amt_npci_compliance = {
    ...MAXIMUM_ALLOWED_AMOUNT_COMPLIANCE_CONFIG,
    enabled: true,
  };
  holdRemoteSettings({ max_allowed_amt_npci_compliance });
  expect(boundsOf(payment).at(-1)).toBe(cap);
});

test('the app sets no upper limit if the remote settings lack it', () => {
  holdRemoteSettings({
    maximum_allowed_amount_mcc_config: {
      allowedHospitalAmount: 300_000,
      hospitalMccList: ['8011'],
    },
    max_allowed_amt_npci_compliance: { enabled: true, rules: [null, { allowedAmount: 'much' }] },
  });
  expect(boundsOf({ mcc: '8011' })).toEqual([0, 300_000]);
  // Without a basic amount, the smallest value works out as NaN, so the rule for the highest
  // amount is left out. The network rule with the amount "much" doesn't count either.
  expect(boundsOf({ mcc: '5411' })).toEqual([0]);
});
