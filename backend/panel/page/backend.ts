import type { PanelView } from '../../control/controlRoutes.ts';
import type { Rule } from '../../control/rules.ts';
import { button, choice, element, row } from './dom.ts';
import { faultAt, faultNames, stepNames, type PaymentStep } from './paymentFaults.ts';
import type { Section } from './section.ts';

/** Opened in the browser, it also shows what the backend was told and asked. */
const CONTROL = '/dev/control';

/** Each meets the app's next call in its own way. */
const nextAnswers = {
  ...Object.fromEntries([206, 401, 429, 433, 500].map((status) => [status, { status }])),
  Late: { delay: 10_000 },
  Slow: { delay: 20_000 },
  Lost: { drop: true },
};

const bindingModes = {
  WORKS: 'Works',
  NEVER_ENDS: 'Never ends',
  WAITS_FOR_CODE: 'Waits for the code',
};

let view: PanelView = {
  bindingMode: 'WORKS',
  rules: [],
  ledger: { accounts: [], movements: [] },
};
let paymentStep: PaymentStep = 'Pay';

/** What the backend has said of itself. */
export const backendView = () => view;

export async function askBackend(): Promise<void> {
  view = (await (await fetch(`${CONTROL}/panel`)).json()) as PanelView;
}

export const backendSection: Section = {
  title: 'Backend',
  shows: () => [view.bindingMode, view.rules, paymentStep],
  draw: () => [
    row(
      'Next:',
      ...Object.entries(nextAnswers).map(([title, rule]) =>
        button(title, () => addRule({ times: 1, ...rule }), 'The next answer'),
      ),
    ),
    ...paymentRows(),
    row(
      'NPCI secrets:',
      button('No token', () => tell('PUT', '/npci', { tokenError: 'INVALID_TOKEN_CHALLENGE' })),
      button('Hold for 10 s', () => tell('PUT', '/npci', { lifetime: 10_000 })),
    ),
    row('Binding:', choice('Binding', bindingModes, view.bindingMode, chooseBinding)),
    row(
      button('Outdate access tokens', () => tell('POST', '/outdate-tokens')),
      button('As usual again', () => {
        view = { ...view, rules: [] };
        tell('DELETE', '/rules');
        tell('PUT', '/npci');
        chooseBinding('WORKS');
      }),
      element('a', { href: CONTROL, target: '_blank' }, 'Its requests'),
    ),
  ],
};

/** A step, and what its next call meets. */
function paymentRows(): HTMLElement[] {
  const waiting = stepNames.flatMap((step) =>
    faultNames
      .filter((fault) => isWaiting(faultAt(step, fault)))
      .map((fault) => `${step}: ${fault}`),
  );
  return [
    row(
      'Payment:',
      choice(
        'Step of a payment',
        { Start: 'Start', Pay: 'Pay', Receipt: 'Receipt' },
        paymentStep,
        (step) => {
          paymentStep = step;
        },
      ),
      element('small', {}, waiting.join(' · ')),
    ),
    row(
      ...faultNames.map((fault) =>
        button(fault, () => addRule(faultAt(paymentStep, fault)), `What "${paymentStep}" meets`),
      ),
    ),
  ];
}

const isWaiting = (fault: Rule) =>
  view.rules.some((rule) => JSON.stringify(rule) === JSON.stringify(fault));

function addRule(rule: Rule): void {
  view = { ...view, rules: [...view.rules, rule] };
  tell('POST', '/rules', rule);
}

function chooseBinding(mode: PanelView['bindingMode']): void {
  view = { ...view, bindingMode: mode };
  tell('PUT', '/binding', { mode });
}

function tell(method: string, path: string, body: object = {}): void {
  void fetch(CONTROL + path, { method, body: JSON.stringify(body) });
}
