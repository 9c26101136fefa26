import type { PropsWithChildren } from 'react';

/** For lists that measure their rows at any time: a screen under another one keeps its size here. */
export function WhileSized({ children }: PropsWithChildren) {
  return children;
}
