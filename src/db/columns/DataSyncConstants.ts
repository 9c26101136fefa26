/** The columns that all tables of synced data share. */
export const DataSyncConstants = {
  Digest: 'digest',
  SoftTTL: 'softTTL',
  HardTTL: 'hardTTL',
} as const;
