import type { PanelView } from '../../control/controlRoutes.ts';
import type { Rule } from '../../control/rules.ts';

/** The address that controls the backend. In a browser it shows its state and its requests. */
export const CONTROL = '/dev/control';

let view: PanelView = {
  bindingMode: 'WORKS',
  rules: [],
  ledger: { accounts: [], movements: [] },
  phoneOwners: {},
};

/** The state of the backend, as the panel knows it. */
export const backendView = () => view;

export async function askBackend(): Promise<void> {
  view = (await (await fetch(`${CONTROL}/panel`)).json()) as PanelView;
}

/** Sends a command to the backend. The panel shows the expected change `shown` at once. */
export function sendCommand(method: string, path: string, body: object = {}, shown = {}): void {
  view = { ...view, ...shown };
  void fetch(CONTROL + path, { method, body: JSON.stringify(body) });
}

export function addRule(rule: Rule): void {
  sendCommand('POST', '/rules', rule, { rules: [...view.rules, rule] });
}
