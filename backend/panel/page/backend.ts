/*
 * Draws the part of the control panel that makes the backend misbehave on purpose, for trying out
 * how the app copes. Most buttons either add a rule for coming calls or send a command that
 * changes a setting. What is drawn comes from `backendView()`, except for the chosen payment step,
 * which lives in this module and is never sent by itself.
 */
import type { PanelView } from '../../control/controlRoutes.ts';
import type { Rule } from '../../control/rules.ts';
import { addRule, backendView, CONTROL, sendCommand } from './backendClient.ts';
import { button, choice, element, row } from './dom.ts';
import { ledgerRows, ledgerShows } from './ledger.ts';
import { faultAt, faultNames, stepNames, type PaymentStep } from './paymentFaults.ts';
import type { Section } from './section.ts';

/** The rule that each button sets for the app's next call. */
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

/**
 * Kept outside the drawing code so that the choice survives when the section is drawn again.
 */
let paymentStep: PaymentStep = 'Pay';

export const backendSection: Section = {
  title: 'Backend',
  // These are the changing values that `draw` depends on, including the local step.
  shows: () => [backendView().bindingMode, backendView().rules, paymentStep, ledgerShows()],
  draw: () => [
    row(
      'Next:',
      ...Object.entries(nextAnswers).map(([title, rule]) =>
        button(title, () => addRule({ times: 1, ...rule }), 'The next answer'),
      ),
    ),
    ...paymentRows(),
    ...ledgerRows(),
    row(
      'NPCI secrets:',
      button('No token', () =>
        sendCommand('PUT', '/npci', { tokenError: 'INVALID_TOKEN_CHALLENGE' }),
      ),
      button('Hold for 10 s', () => sendCommand('PUT', '/npci', { lifetime: 10_000 })),
    ),
    row('Binding:', choice('Binding', bindingModes, backendView().bindingMode, chooseBinding)),
    row(
      button('Outdate access tokens', () => sendCommand('POST', '/outdate-tokens')),
      button('As usual again', () => {
        // Rules, secrets and binding are separate settings, so each needs its own command. The
        // chosen payment step stays, and outdated tokens are not renewed.
        sendCommand('DELETE', '/rules', {}, { rules: [] });
        sendCommand('PUT', '/npci');
        chooseBinding('WORKS');
      }),
      element('a', { href: CONTROL, target: '_blank' }, 'Its requests'),
    ),
  ],
};

/** Lets the person choose a step of a payment, and a fault for the calls of this step. */
function paymentRows(): HTMLElement[] {
  // Looks through all steps, not just the chosen one, so a fault set for "Pay" stays visible after
  // switching to "Receipt".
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

/**
 * Rules are compared as JSON text, so the order of their keys matters as well as the values.
 */
const isWaiting = (fault: Rule) =>
  backendView().rules.some((rule) => JSON.stringify(rule) === JSON.stringify(fault));

/**
 * The last argument names the field of the view that this command changes, as the reset does with
 * `rules`.
 */
function chooseBinding(mode: PanelView['bindingMode']): void {
  sendCommand('PUT', '/binding', { mode }, { bindingMode: mode });
}
