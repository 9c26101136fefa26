import type { ScreenCapture } from '../contracts/system';

let preventions = 0;

/** On both systems one call covers pictures and recordings, on iOS by a secure view over the app. */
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
