import { createContext } from 'react';
import { TesselTheme } from './TesselTheme';

interface ThemeContextValue {
  theme: TesselTheme;
  updateTheme: (theme: TesselTheme) => void;
}

/** Without a provider, views are drawn in the app's own theme. */
export const ThemeContext = createContext<ThemeContextValue>({
  theme: TesselTheme,
  updateTheme: () => undefined,
});
