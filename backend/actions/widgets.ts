import type { ActionSource } from '../answers/sources.ts';
import { remind } from '../pages/dev/changing.ts';
import { paymentsOfPage } from '../pages/dev/widgets/lists.ts';

/** The next page of a list. It takes long enough to see the loader. */
const giveMore: ActionSource = {
  delay: 500,
  answer: ({ params }) => ({
    actionSuccess: true,
    actionResponseContext: paymentsOfPage(Number(params.page)),
  }),
};

/** Takes a switch, or refuses it. */
const takeSwitch: ActionSource = {
  delay: 1000,
  answer: ({ params }) => ({ actionSuccess: params.refuse !== true }),
};

/** What the sample widgets and cards ask for. */
export const widgetActions: readonly [string, ActionSource][] = [
  ['DEV__MORE', giveMore],
  ['DEV__SWITCH', takeSwitch],
  ['DEV__REMIND', remind],
];
