import { ownEntry } from '@/platform/json/ownEntry';
import type { TesselTheme } from '../theme/TesselTheme';
import { FontWeight } from '../tokens/FontWeight';
import { TypographyVariant } from '../tokens/TypographyVariant';

/** Server records may name a variant or weight that there is not: body text then. */
export function typographyStyle(
  { typography }: TesselTheme,
  variant: string = TypographyVariant.Body1,
  weight: string = FontWeight.Regular,
) {
  const weights = ownEntry(typography, variant) ?? typography[TypographyVariant.Body1];
  return ownEntry(weights, weight) ?? weights[FontWeight.Regular];
}
