/** The cashback tag of a partner card; the least transaction value is in rupees. */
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
