import type { PropsWithChildren } from 'react';

/**
 * Goes around lists that measure their rows, which need it in browsers. On phones it does nothing,
 * because a screen keeps its size while another screen covers it.
 */
export function WhileSized({ children }: PropsWithChildren) {
  return children;
}
