let isBiometricRunning = false;
let didAskForBiometric = false;

/** Whether the biometric prompt is on screen: the app then looks inactive but is in use. */
export const getIsBiometricRunning = () => isBiometricRunning;
export function setIsBiometricRunning(isRunning: boolean): void {
  isBiometricRunning = isRunning;
}

/** Whether this launch has asked for biometrics already. */
export const getDidAskForBiometricInAuthSlice = () => didAskForBiometric;
export function setDidAskForBiometricInAuthSlice(didAsk: boolean): void {
  didAskForBiometric = didAsk;
}
