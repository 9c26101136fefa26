import { loadAsync, useFonts } from 'expo-font';

/** The four weights of the app's typeface, by the family names that text styles use. */
const FONT_ASSETS = {
  'AnekLatin-Regular': require('@/assets/fonts/AnekLatin-Regular.ttf'),
  'AnekLatin-Medium': require('@/assets/fonts/AnekLatin-Medium.ttf'),
  'AnekLatin-SemiBold': require('@/assets/fonts/AnekLatin-SemiBold.ttf'),
  'AnekLatin-Bold': require('@/assets/fonts/AnekLatin-Bold.ttf'),
};

// Each file is registered for all weights. Otherwise a browser would make the bold ones even
// bolder.
const faces = Object.fromEntries(
  Object.entries(FONT_ASSETS).map(([family, uri]) => [family, { uri, weight: '100 900' }]),
);

/** Starts to load the fonts early, because nothing is drawn before they are there. */
export function loadAppFonts(): void {
  // `useAppFonts` learns of a failure by itself.
  loadAsync(faces).catch(() => undefined);
}

/** Whether texts can be drawn. If the app's typeface can't be loaded, they are drawn without it. */
export function useAppFonts(): boolean {
  const [isLoaded, failure] = useFonts(faces);
  return isLoaded || failure !== null;
}
