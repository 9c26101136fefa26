import type { HostInstance } from 'react-native';

// On phones a drag ends the tap that it began as, and the system itself moves the focus.

export function dropClicksAfterDrags(_view: HostInstance | null): (() => void) | undefined {
  return undefined;
}

export function carryFocus(_view: HostInstance | null): void {}

export function isKeyboardIn(_view: HostInstance | null): boolean {
  return false;
}
