/** Kinds of home-screen shortcut that the app acts on. */
export const QuickActionTypes = { QR_SCAN: 'QR_SCAN' } as const;
