import type { PanelView } from '../../control/controlRoutes.ts';
import type { Rule } from '../../control/rules.ts';

/** Opened in the browser, it also shows what the backend was told and asked. */
export const CONTROL = '/dev/control';

let view: PanelView = {
  bindingMode: 'WORKS',
  rules: [],
  ledger: { accounts: [], movements: [] },
  phoneOwners: {},
};

/** What the backend has said of itself. */
export const backendView = () => view;

export async function askBackend(): Promise<void> {
  view = (await (await fetch(`${CONTROL}/panel`)).json()) as PanelView;
}

/** Tells the backend, and shows at once what it will say of itself. */
export function tell(method: string, path: string, body: object = {}, shown = {}): void {
  view = { ...view, ...shown };
  void fetch(CONTROL + path, { method, body: JSON.stringify(body) });
}

export function addRule(rule: Rule): void {
  tell('POST', '/rules', rule, { rules: [...view.rules, rule] });
}
