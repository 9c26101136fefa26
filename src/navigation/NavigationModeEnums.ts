import { sameText } from '@/platform/text/sameText';

/** How a navigation action changes the root stack; any other mode pushes. */
export const NavigationModeEnums = sameText('clear', 'replace', 'persist_homepage', 'navigate');

export type NavigationModeEnums = keyof typeof NavigationModeEnums;
