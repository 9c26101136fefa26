import type { ScreenCapture } from '../contracts/system';

let preventions = 0;

/** The library's first `allow` ends what any page has prevented, so they are counted here. */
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
