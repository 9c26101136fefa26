import type { PageSource } from '../answers/sources.ts';
import { page } from '../builders/page.ts';
import { card, cardSlot, picture, type Card } from '../builders/widgets.ts';
import { circles, operators } from '../recharges/operators.ts';
import { openForPhone, OPERATOR_PAGE, PLAN_PAGE, type PlanPageContext } from './rechargePlans.ts';

const CIRCLE_PAGE = '/bills/mobile_recharge/circle';

/** The first step of changing the network: the user chooses the operator. */
const operator = choice('Operator', (recharged, origin) =>
  operators.map(({ id, name, logo }) =>
    card(name, undefined, openForPhone(CIRCLE_PAGE, { ...recharged, operator: id }), {
      icon: picture(origin, logo, { width: 32, height: 32 }),
    }),
  ),
);

/**
 * The second step: the user chooses the region. That leads back to the page of plans, which is
 * still open below both steps.
 */
const circle = choice('Circle', (recharged) =>
  circles.map((name) =>
    card(name, undefined, openForPhone(PLAN_PAGE, { ...recharged, circle: name }, 'Recharge')),
  ),
);

function choice(
  pageTitle: string,
  cards: (recharged: PlanPageContext, origin: string) => Card[],
): PageSource {
  return {
    answer: ({ origin, requestContext }) =>
      page(
        { pn: `Recharge${pageTitle}`, pgid: `recharge_${pageTitle.toLowerCase()}` },
        [cardSlot('choices', cards(requestContext, origin))],
        { pageTitle },
      ),
  };
}

export const rechargeNetworkPages: readonly [string, PageSource][] = [
  [OPERATOR_PAGE, operator],
  [CIRCLE_PAGE, circle],
];
