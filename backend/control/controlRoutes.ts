import { Hono } from 'hono';
import type { BackendEnv, BackendState } from '../BackendState.ts';
import type { Account, Movement } from '../ledger/bank.ts';
import { ledgerChanges, type LedgerChange } from '../ledger/ledgerChanges.ts';
import { defaultNpciSettings, type NpciSettings } from '../npci.ts';
import { push, type PushOrder } from '../pushes.ts';
import type { BindingMode } from '../session/binding.ts';
import { expireAccessToken, revokeTokens } from '../session/signIns.ts';
import { partyOf } from '../session/users.ts';
import { addRule, type Rule } from './rules.ts';

/** The backend's state, as tests see it. */
export interface ControlView extends Pick<
  BackendState,
  'rules' | 'npci' | 'bindingMode' | 'lastSms' | 'remoteConfig' | 'requests'
> {
  /** The mobile numbers of signed-in users. A user with two phones is listed twice. */
  signedIn: string[];
  ledger: LedgerView;
}

/** All accounts, and all movements of money between them. */
export interface LedgerView {
  accounts: readonly Account[];
  /** The oldest movement comes first. */
  movements: readonly Movement[];
}

/** The part of the state that the panel fetches again and again. */
export interface PanelView extends Pick<
  ControlView,
  'bindingMode' | 'lastSms' | 'rules' | 'ledger'
> {
  /** The user who has signed in last, and how many payments they have. */
  lastUser?: { name: string; payments: number };
  /** The mobile number of the user who gets a phone's messages, by the phone's push token. */
  phoneOwners: Record<string, string>;
}

/** The routes by which tests and people control the backend, and see which requests it got. */
export const controlRoutes = new Hono<BackendEnv>()
  .get('/', (c) => {
    const { signIns, rules, npci, bindingMode, lastSms, remoteConfig, requests } = c.var.state;
    const signedIn = signIns.map(({ user }) => user.mobileNumber);
    const ledger = ledgerOf(c.var.state);
    const view = { signedIn, ledger, rules, npci, bindingMode, lastSms, remoteConfig, requests };
    return c.json(view satisfies ControlView);
  })
  .get('/panel', (c) => {
    const { bindingMode, lastSms, rules, lastUser: user, pushTokens } = c.var.state;
    const ledger = ledgerOf(c.var.state);
    const lastUser = user && {
      name: partyOf(user).name,
      payments: user.records.ledger.list().length,
    };
    const phoneOwners = Object.fromEntries(
      [...pushTokens].map(([token, { mobileNumber }]) => [token, mobileNumber]),
    );
    const view = { bindingMode, lastSms, rules, ledger, lastUser, phoneOwners };
    return c.json(view satisfies PanelView);
  })
  .post('/push', async (c) => c.json(push(c.var.state, await c.req.json<PushOrder>())))
  // Changes the payments of the user who has signed in last. The answer is a message with the
  // result.
  .post('/ledger', async (c) => {
    const { state } = c.var;
    const { change } = await c.req.json<{ change: LedgerChange }>();
    return state.lastUser
      ? c.text(ledgerChanges[change](state.lastUser, state))
      : c.text('Nobody has signed in');
  })
  .post('/rules', async (c) => {
    addRule(c.var.state.rules, await c.req.json<Rule>());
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
    c.var.state.signIns.forEach(expireAccessToken);
    return c.body(null, 204);
  })
  .post('/refuse-tokens', (c) => {
    c.var.state.signIns.forEach(revokeTokens);
    return c.body(null, 204);
  })
  .put('/npci', async (c) => {
    c.var.state.npci = { ...defaultNpciSettings(), ...(await c.req.json<Partial<NpciSettings>>()) };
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
