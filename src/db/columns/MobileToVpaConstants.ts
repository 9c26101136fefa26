/**
 * Column names for rows that pair mobile numbers with VPAs.
 */
export const MobileToVpaConstants = {
  Mobile: 'mobile',
  VPA: 'vpa',
  LastUpdatedAt: 'lastUpdatedAt',
  LastUsedAt: 'lastUsedAt',
  UsedFrequency: 'usedFrequency',
} as const;
