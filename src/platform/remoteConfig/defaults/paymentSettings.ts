import type { BankStatusType } from '@/network/wire/dataSync';
import { deepFreeze } from './deepFreeze';

/** The highest amounts in rupees by merchant category (MCC), which is a text of four digits. */
export interface MaximumAmountAllowedConfig {
  readonly allowedHospitalAmount: number;
  readonly allowedSpecialAmount: number;
  readonly allowedBasicAmount: number;
  /** For a QR code in a picture from the gallery. */
  readonly allowedGalleryScanAmount: number;
  readonly hospitalMccList: readonly string[];
  readonly specialMccList: readonly string[];
  /** Categories that can't be paid by credit card. Each is mapped to itself. */
  readonly mccNotAcceptingCC: Readonly<Record<string, string>>;
}

/** "0000" stands for a payment to a person. */
const categoriesWithoutCreditCard = [
  ['4829', '5413', '6010', '6011', '6012', '6013', '6051', '6211', '7322'],
  ['7407', '7408', '7409', '7800', '7801', '7802', '7995', '9406', '0000'],
].flat();

export const MAXIMUM_ALLOWED_AMOUNT_DEFAULT_CONFIG: MaximumAmountAllowedConfig = deepFreeze({
  allowedHospitalAmount: 500_000,
  allowedSpecialAmount: 200_000,
  allowedBasicAmount: 100_000,
  allowedGalleryScanAmount: 2000,
  hospitalMccList: [
    ['8011', '8021', '8031', '8041', '8042', '8049', '8050', '8062', '8071'],
    ['8099', '0742', '8211', '8220', '8241', '8244', '8249', '8299', '9311'],
  ].flat(),
  specialMccList: ['5960', '6300', '6529', '7322', '6211'],
  mccNotAcceptingCC: Object.fromEntries(categoriesWithoutCreditCard.map((mcc) => [mcc, mcc])),
});

type Condition = readonly string[] | null;

/**
 * Sets the highest amount, in rupees, for payments that meet all the conditions. A condition that
 * is null is always met.
 */
export interface AmountComplianceRule {
  readonly purposeCode: Condition;
  readonly initiationMode: Condition;
  readonly allowedMcc: Condition;
  readonly excludedMcc: Condition;
  readonly excludedPurposeCode: Condition;
  readonly excludedInitiationMode: Condition;
  readonly allowedAmount: number;
}

export interface AmountComplianceConfig {
  readonly enabled: boolean;
  /** If several rules apply to a payment, the last one counts. */
  readonly rules: readonly AmountComplianceRule[];
}

const unconditional = {
  purposeCode: null,
  initiationMode: null,
  allowedMcc: null,
  excludedMcc: null,
  excludedPurposeCode: null,
  excludedInitiationMode: null,
};

export const MAXIMUM_ALLOWED_AMOUNT_COMPLIANCE_CONFIG: AmountComplianceConfig = deepFreeze({
  enabled: false,
  rules: [
    { ...unconditional, purposeCode: ['01', '25'], allowedMcc: ['6211'], allowedAmount: 500_000 },
    { ...unconditional, initiationMode: ['12'], allowedAmount: 200_000 },
    { ...unconditional, purposeCode: ['15'], excludedMcc: ['5969'], allowedAmount: 200_000 },
  ],
});

/** Messages that say why the user can't pay from an account. */
export const EligibilityErrorMsg = Object.freeze({
  REJECT_CC: "Merchant doesn't accept credit card",
  NOT_ELIGIBLE_CC: 'Unable to pay via this mode',
  NOT_ACCEPTABLE: 'Not accepting payment via Credit Card',
  THRESHOLD_CC_UNDER_2k: 'Amount should not be greater than 2000 for this transaction',
  BANK_DOWN_MSG: 'Bank is facing high payment failures. Usually back in 30 minutes.',
  UPI_NOT_SET: 'UPI PIN is not set for this account.',
});

export type EligibilityErrorMsg = Readonly<Record<keyof typeof EligibilityErrorMsg, string>>;

/** The tags on accounts that the user can't pay from. */
export const EligibilityTagErrorMsg = Object.freeze({
  LOW_SUCCESS_RATE: 'Bank is down',
  MEDIUM_SUCCESS_RATE: 'Low Success',
  DISABLE_TEXT: 'Not Eligible',
  NOT_ACCEPTING: 'Not Accepting',
});

/** Whether the user can pay from an account while its bank has problems of this kind. */
export type BankStatusEligibility = Readonly<Partial<Record<BankStatusType, boolean>>>;

export const BankStatusEligibility: BankStatusEligibility = Object.freeze({
  LOW_SUCCESS_RATE: false,
  MEDIUM_SUCCESS_RATE: false,
});

/** The cashback tag of a partner card. The smallest transaction value is in rupees. */
export interface CashbackEligibilityConfig {
  readonly enabled: boolean;
  readonly cashbackText: string;
  readonly minimumEligibleTxnValue: number;
}

export const DEFAULT_AXIS_CASHBACK_ELIGIBILITY_CONFIG: CashbackEligibilityConfig = Object.freeze({
  enabled: true,
  cashbackText: '3% cashback',
  minimumEligibleTxnValue: 100,
});

export const DEFAULT_UPSWING_CASHBACK_ELIGIBILITY_CONFIG: CashbackEligibilityConfig = Object.freeze(
  {
    enabled: true,
    cashbackText: 'Extra cashback',
    minimumEligibleTxnValue: 0,
  },
);

/** The warning that is shown before a payment to a bank that is down. */
export const DEFAULT_SHOW_RECEIVER_BANK_DOWN_BOTTOMSHEET = true;
export const DEFAULT_RECEIVER_BANK_DOWN_TITLE = "Receiver's bank is facing issues";
export const DEFAULT_RECEIVER_BANK_DOWN_DESCRIPTION =
  "Receiver's bank is currently facing technical issues and your money might get stuck. This would happen across all UPI apps. Do you still want to continue?";

/** Whether intent payments open the newer amount page. */
export const OPTIMIZED_PAYMENT_FLOW_DEFAULT_VALUE = true;

/** Whether the chosen SIM's number is compared with the user's before the binding SMS is sent. */
export const DEFAULT_DEVICE_BINDING_VALID_SIM_CONFIG = false;
