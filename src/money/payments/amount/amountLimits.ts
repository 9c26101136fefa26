import type { ValidationRule } from '@/network/wire/form';
import { listOf } from '@/platform/json';
import type { AmountComplianceRule } from '@/platform/remoteConfig/defaults';
import {
  fetchMaximumAmountAllowedConfig,
  fetchMaximumAmountComplianceConfig,
} from '@/platform/remoteConfig/getters';
import { CURRENCY, getFormattedAmountInCurrency } from '@/platform/text/amounts';
import type { QRScanSource } from '@/platform/text/paymentTexts';
import type { PayeeOnPage } from './amountPage';

type LimitedPayment = Pick<
  PayeeOnPage,
  'amount' | 'minimumAmount' | 'mcc' | 'source' | 'purposeCode' | 'initiationMode'
>;

/** The rules for an amount. Its limits come from the payee, the law and the payment network. */
export function getAmountValidationRules(payment: LimitedPayment): ValidationRule[] {
  const { least, most } = boundsOf(payment);
  const category = getMaxTxnLimitBasedOnMcc(most, payment.mcc);
  const compliant = getMaxTxnLimitForNPCICompliance(category, payment);
  const cap = getMaxTxnLimitForScannedQR(compliant, payment.source);
  return [
    {
      ruleType: 'REGEX',
      regex: String.raw`^[1-9][0-9]*(?:\.[0-9]{1,2})?$`,
      validateOnSubmit: false,
    },
    amountRule('GREATER_THAN_OR_EQUAL', 'less', least),
    // If the settings lack the limit, the server has to check it.
    ...(cap ? [amountRule('LESSER_THAN_OR_EQUAL', 'more', cap)] : []),
  ];
}

const amountRule = (
  operation: 'GREATER_THAN_OR_EQUAL' | 'LESSER_THAN_OR_EQUAL',
  relation: 'less' | 'more',
  bound: number,
): ValidationRule => ({
  ruleType: 'FIELD_COMPARE',
  operation,
  compareWithValue: bound,
  errorMessage: `Amount cannot be ${relation} than ${CURRENCY}${getFormattedAmountInCurrency(bound)}`,
  validateOnSubmit: false,
});

const MOST = 100_000_000;

/**
 * The limits that the payee sets by a minimum amount. An amount without a minimum sets none,
 * because a code with such an amount doesn't let the user change it.
 */
function boundsOf({ amount, minimumAmount }: LimitedPayment): { least: number; most: number } {
  const asked = Number(amount) || 0;
  const least = Number(minimumAmount) || 0;
  return !least || least === asked
    ? { least: 0, most: MOST }
    : { least, most: Math.min(asked || MOST, MOST) };
}

function getMaxTxnLimitBasedOnMcc(limit: number, mcc = ''): number {
  const config = fetchMaximumAmountAllowedConfig();
  const isIn = (categories: readonly string[]) => listOf(categories).includes(mcc);
  if (isIn(config.hospitalMccList)) {
    return Math.min(limit, config.allowedHospitalAmount);
  }
  return Math.min(
    limit,
    isIn(config.specialMccList) ? config.allowedSpecialAmount : config.allowedBasicAmount,
  );
}

/** The last rule that applies replaces the limit, even by a higher one. */
function getMaxTxnLimitForNPCICompliance(
  limit: number,
  { mcc, purposeCode, initiationMode }: LimitedPayment,
): number {
  const { enabled, rules } = fetchMaximumAmountComplianceConfig();
  const rule = listOf(enabled ? rules : []).findLast(
    (one) =>
      Number(one.allowedAmount) &&
      isAllowed(purposeCode, one.purposeCode, one.excludedPurposeCode) &&
      isAllowed(mcc, one.allowedMcc, one.excludedMcc) &&
      isAllowed(initiationMode, one.initiationMode, one.excludedInitiationMode),
  );
  return rule ? Number(rule.allowedAmount) : limit;
}

type Condition = AmountComplianceRule['allowedMcc'];

/** A missing list allows everything. If there is a list, the value must not be missing. */
const isAllowed = (value = '', allowed: Condition, excluded: Condition) =>
  (!allowed || listOf(allowed).includes(value)) &&
  (!excluded || (value !== '' && !listOf(excluded).includes(value)));

function getMaxTxnLimitForScannedQR(limit: number, source?: QRScanSource): number {
  return source?.toUpperCase() === 'GALLERY'
    ? Math.min(limit, fetchMaximumAmountAllowedConfig().allowedGalleryScanAmount)
    : limit;
}
