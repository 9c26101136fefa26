export const TimedStoreKeys = {
  /** Too many wrong app PINs: no entry for a day. */
  BlockMPIN: 'blockMPIN',
} as const;
