import { sameText } from '@/platform/text/sameText';

/** The pages on which the app PIN is set, entered and changed. */
export const MPINPageTypes = sameText(
  'SetMPINPage',
  'EnterMPINPage',
  'ConfirmMPINPage',
  'OldMPINPage',
  'ResetMPINPage',
);

export type MPINPageTypes = keyof typeof MPINPageTypes;

const nextPages: Partial<Record<MPINPageTypes, MPINPageTypes>> = {
  SetMPINPage: 'ConfirmMPINPage',
  OldMPINPage: 'ResetMPINPage',
};

/** The page that follows an app PIN page; a page without a successor follows itself. */
export function MPINNavigationHandler(page: MPINPageTypes): MPINPageTypes {
  return nextPages[page] ?? page;
}
