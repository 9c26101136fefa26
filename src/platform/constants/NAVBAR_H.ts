import { actuatedNormalize } from '@/platform/system/scaling';

/** Height of the app's navigation bar in layout units. */
export const NAVBAR_H = actuatedNormalize(64);
