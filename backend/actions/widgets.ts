import type { ActionSource } from '../answers/sources.ts';
import { remind } from '../pages/dev/changing.ts';
import { paymentsOfPage } from '../pages/dev/widgets/lists.ts';

/** Returns the next page of a list, slowly enough for the loader to be seen. */
const giveMore: ActionSource = {
  delay: 500,
  answer: ({ params }) => ({
    actionSuccess: true,
    actionResponseContext: paymentsOfPage(Number(params.page)),
  }),
};

/** Accepts the new position of a switch, or refuses it. */
const takeSwitch: ActionSource = {
  delay: 1000,
  answer: ({ params }) => ({ actionSuccess: params.refuse !== true }),
};

/** The actions of the sample widgets and cards. */
export const widgetActions: readonly [string, ActionSource][] = [
  ['DEV__MORE', giveMore],
  ['DEV__SWITCH', takeSwitch],
  ['DEV__REMIND', remind],
];
