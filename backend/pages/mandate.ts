import type { PageSource } from '../answers/sources.ts';
import { goHome } from '../builders/action.ts';
import { page } from '../builders/page.ts';
import { button, buttonSlot, titleSlot } from '../builders/widgets.ts';

/** Another app asks to agree to regular payments. */
export const mandate: PageSource = {
  answer: () =>
    page({ pn: 'Mandate', pgid: 'mandate' }, [
      titleSlot('This is a regular payment', 'Kavora can’t make regular payments yet.'),
      buttonSlot('no', [
        button('Go to home', goHome, {
          buttonViewType: 'OUTLINE',
        }),
      ]),
    ]),
};
