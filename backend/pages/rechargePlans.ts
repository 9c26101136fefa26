import type { PageSource } from '../answers/sources.ts';
import { backButton, navigationBar } from '../builders/navigationBar.ts';
import { neverCopied, page, slot } from '../builders/page.ts';
import { titleSlot } from '../builders/widgets.ts';

export const PLAN_PAGE = '/bills/mobile_recharge/plan/v1';

/** Whose phone is to be recharged. A number that is nobody's comes without a name. */
interface Recharged {
  name?: string | null;
  mobileNumber?: string;
}

export const rechargePlans: PageSource = {
  answer: ({ origin, requestContext }) => {
    const { name, mobileNumber } = requestContext as Recharged;
    return page(
      { pn: 'RechargePlans', pgid: 'recharge_plans' },
      [
        // The app shows no header above plans.
        slot('bar', navigationBar('Plans', { closeButton: backButton(origin) }), {}),
        mobileNumber
          ? titleSlot(name ?? 'New number', mobileNumber)
          : titleSlot('Whose plans?', 'The app has sent no number'),
      ],
      neverCopied,
    );
  },
};
