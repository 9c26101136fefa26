import { sameText } from '@/platform/text/sameText';

/** What a press of the back button means while the root stack has nothing to pop. */
export const BackHandlerContextType = sameText(
  'IntentPay',
  'RegularAppFlow',
  'PersistHomepage',
  'UpswingIntentPay',
);

export type BackHandlerContextType = keyof typeof BackHandlerContextType;
