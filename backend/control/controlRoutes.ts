import { Hono } from 'hono';
import type { BackendEnv, BackendState } from '../BackendState.ts';
import type { Account, Movement } from '../ledger/bank.ts';
import { createNpciDesk, type NpciDesk } from '../npci.ts';
import type { BindingMode } from '../session/binding.ts';
import { outdate } from '../session/signIns.ts';
import type { Rule } from './rules.ts';

/** What the backend shows of itself. */
export interface ControlView extends Pick<
  BackendState,
  'rules' | 'npci' | 'bindingMode' | 'lastSms' | 'remoteConfig' | 'requests'
> {
  /** The mobile number of each user, once for each phone. */
  signedIn: string[];
  ledger: LedgerView;
}

/** Where all money lies, and how it got there. */
export interface LedgerView {
  accounts: readonly Account[];
  /** Oldest first. */
  movements: readonly Movement[];
}

/** The little that the panel asks for all the time. */
export type PanelView = Pick<ControlView, 'bindingMode' | 'lastSms' | 'rules' | 'ledger'>;

/** Where tests and people steer the backend and see what it was asked. */
export const controlRoutes = new Hono<BackendEnv>()
  .get('/', (c) => {
    const { signIns, rules, npci, bindingMode, lastSms, remoteConfig, requests } = c.var.state;
    const signedIn = signIns.map(({ user }) => user.mobileNumber);
    const ledger = ledgerOf(c.var.state);
    const view = { signedIn, ledger, rules, npci, bindingMode, lastSms, remoteConfig, requests };
    return c.json(view satisfies ControlView);
  })
  .get('/panel', (c) => {
    const { bindingMode, lastSms, rules } = c.var.state;
    const ledger = ledgerOf(c.var.state);
    return c.json({ bindingMode, lastSms, rules, ledger } satisfies PanelView);
  })
  .post('/rules', async (c) => {
    c.var.state.rules.push(await c.req.json<Rule>());
    return c.body(null, 204);
  })
  .delete('/rules', (c) => {
    c.var.state.rules.length = 0;
    return c.body(null, 204);
  })
  .delete('/requests', (c) => {
    c.var.state.requests.length = 0;
    return c.body(null, 204);
  })
  .post('/outdate-tokens', (c) => {
    c.var.state.signIns.forEach(outdate);
    return c.body(null, 204);
  })
  .put('/npci', async (c) => {
    c.var.state.npci = { ...createNpciDesk(), ...(await c.req.json<Partial<NpciDesk>>()) };
    return c.body(null, 204);
  })
  .put('/binding', async (c) => {
    c.var.state.bindingMode = (await c.req.json<{ mode: BindingMode }>()).mode;
    return c.body(null, 204);
  })
  .put('/remote-config', async (c) => {
    c.var.state.remoteConfig = await c.req.json<Record<string, string>>();
    return c.body(null, 204);
  });

const ledgerOf = ({ bank }: BackendState): LedgerView => ({
  accounts: bank.accounts(),
  movements: bank.movements(),
});
