/*
 * Reads the nearest provider's theme and updateTheme, or the context's defaults.
 */
import { useContext } from 'react';
import { ThemeContext } from './ThemeContext';

export function useTheme() {
  return useContext(ThemeContext);
}
