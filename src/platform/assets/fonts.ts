import { loadAsync, useFonts } from 'expo-font';

/** The four cuts of the app's typeface, by the family name that text styles carry. */
const FONT_ASSETS = {
  'AnekLatin-Regular': require('@/assets/fonts/AnekLatin-Regular.ttf'),
  'AnekLatin-Medium': require('@/assets/fonts/AnekLatin-Medium.ttf'),
  'AnekLatin-SemiBold': require('@/assets/fonts/AnekLatin-SemiBold.ttf'),
  'AnekLatin-Bold': require('@/assets/fonts/AnekLatin-Bold.ttf'),
};

// Each cut stands for every weight, or a browser would thicken the heavy ones once more.
const faces = Object.fromEntries(
  Object.entries(FONT_ASSETS).map(([family, uri]) => [family, { uri, weight: '100 900' }]),
);

/** Begins before the first drawing, which waits for them. */
export function loadAppFonts(): void {
  // Who draws hears of a failure.
  loadAsync(faces).catch(() => undefined);
}

/** Whether texts can be drawn: in the app's typeface, or without it where it can't be loaded. */
export function useAppFonts(): boolean {
  const [isLoaded, failure] = useFonts(faces);
  return isLoaded || failure !== null;
}
