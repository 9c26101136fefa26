/**
 * Column names for the details of a payee, including when and how often it was used.
 */
export const PayeeDetailsConstants = {
  VPA: 'vpa',
  Name: 'name',
  MCC: 'mcc',
  Mobile: 'mobile',
  MerchantVerified: 'merchantVerified',
  PaymentMethodFilter: 'paymentMethodFilter',
  LastUpdatedAt: 'lastUpdatedAt',
  LastUsedAt: 'lastUsedAt',
  UsedFrequency: 'usedFrequency',
  SuccessRate: 'successRate',
  BankStatusType: 'bankStatusType',
} as const;
