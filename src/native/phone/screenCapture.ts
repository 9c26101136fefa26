import type { ScreenCapture } from '../contracts/system';

let preventions = 0;

/**
 * Counts the pages that prevent captures, because a single `allow` of the library ends all of them.
 */
export const screenCapture: ScreenCapture = {
  async prevent() {
    preventions += 1;
    const { preventScreenCaptureAsync } = await import('expo-screen-capture');
    await preventScreenCaptureAsync();
  },
  async allow() {
    preventions = Math.max(0, preventions - 1);
    const { allowScreenCaptureAsync } = await import('expo-screen-capture');
    if (preventions === 0) {
      await allowScreenCaptureAsync();
    }
  },
};
