import { loadAsync, useFonts } from 'expo-font';
import { FONT_ASSETS } from './fontAssets';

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
