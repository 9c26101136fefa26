import { sameText } from '@/platform/text/sameText';

/** The kinds of button. A server may name others, which are drawn like a button without a kind. */
export const ButtonViewType = sameText(
  'SOLID',
  'OUTLINE',
  'LINK',
  'SOLID_SECONDARY',
  'SWIPE',
  'SEARCH_BUTTON',
  'REWARD_BALANCE',
  // Opens the menu of the record's `buttons`.
  'EXPANDABLE',
  // Shown only while the timer that it names runs.
  'TIMER_BUTTON',
  // Shows a text about itself.
  'TOOLTIP',
  // Carries a tag on its upper edge.
  'WITH_TAG',
);
export type ButtonViewType = keyof typeof ButtonViewType;
