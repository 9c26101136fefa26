/*
 * Puts the design tokens together as one theme and shares it through a React context. The provider
 * keeps the theme in state, and useTheme hands it to views along with the function that replaces
 * it.
 */
import { createContext, useContext, useState, type PropsWithChildren } from 'react';
import { tesselColors } from './colors';
import { tesselDimension, tesselSpacing } from './sizes';
import { tesselTypoGraphy } from './typography';

export const TesselTheme = {
  colors: tesselColors,
  typography: tesselTypoGraphy,
  spacing: tesselSpacing,
  dimension: tesselDimension,
};
export type TesselTheme = typeof TesselTheme;

interface ThemeContextValue {
  theme: TesselTheme;
  updateTheme: (theme: TesselTheme) => void;
}

/** Without a provider, views use the app's default theme. */
const ThemeContext = createContext<ThemeContextValue>({
  theme: TesselTheme,
  // Without a provider there is no state to change, so the call does nothing.
  updateTheme: () => undefined,
});

export function TesselThemeProvider({ children }: PropsWithChildren) {
  const [theme, updateTheme] = useState(TesselTheme);
  return <ThemeContext value={{ theme, updateTheme }}>{children}</ThemeContext>;
}

export function useTheme() {
  return useContext(ThemeContext);
}
