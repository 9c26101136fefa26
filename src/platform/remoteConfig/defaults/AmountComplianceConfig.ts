import { deepFreeze } from './deepFreeze';

type Condition = readonly string[] | null;

/** A raised cap in rupees for payments that meet every condition; null sets no condition. */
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
  /** The last rule that holds sets the cap. */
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
