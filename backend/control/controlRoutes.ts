import { Hono } from 'hono';

import type { BackendEnv } from '../BackendEnv.ts';
import type { Rule } from './Rule.ts';

/** Where tests and people steer the backend and see what it was asked. */
export const controlRoutes = new Hono<BackendEnv>()
  .post('/rules', async (c) => {
    c.var.state.rules.push(await c.req.json<Rule>());
    return c.body(null, 204);
  })
  .delete('/rules', (c) => {
    c.var.state.rules.length = 0;
    return c.body(null, 204);
  })
  .get('/requests', (c) => c.json(c.var.state.requests))
  .delete('/requests', (c) => {
    c.var.state.requests.length = 0;
    return c.body(null, 204);
  })
  .put('/remote-config', async (c) => {
    c.var.state.remoteConfig = await c.req.json<Record<string, string>>();
    return c.body(null, 204);
  });
