/** The weights of the design system. Server styles name theirs otherwise: see styles/FontWeight. */
export const FontWeight = {
  Regular: 'regular',
  Medium: 'medium',
  Semi: 'semibold',
  Bold: 'bold',
} as const;
export type FontWeight = (typeof FontWeight)[keyof typeof FontWeight];
