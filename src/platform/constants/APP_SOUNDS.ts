/** Sounds that a server page may ask for; each plays the resource named in lower case. */
export const APP_SOUNDS: readonly string[] = [
  'NPCI_TRANSACTION_AUDIO_SUCCESS',
  'NPCI_TRANSACTION_AUDIO_SUCCESS_3_SECS',
];
