/*
 * Keeps the theme in state, so that calling updateTheme redraws the views that read the context.
 */
import { useState, type PropsWithChildren } from 'react';
import { TesselTheme } from './TesselTheme';
import { ThemeContext } from './ThemeContext';

export function TesselThemeProvider({ children }: PropsWithChildren) {
  const [theme, updateTheme] = useState(TesselTheme);
  return <ThemeContext value={{ theme, updateTheme }}>{children}</ThemeContext>;
}
