import type { HostInstance } from 'react-native';

// Only browsers need these functions. On phones, a drag cancels the tap that it began as, and the
// system moves the focus by itself.

export function dropClicksAfterDrags(_view: HostInstance | null): (() => void) | undefined {
  return undefined;
}

export function carryFocus(_view: HostInstance | null): void {}

export function isKeyboardIn(_view: HostInstance | null): boolean {
  return false;
}
