import { Hono } from 'hono';
import { setTimeout as wait } from 'node:timers/promises';
import type { BackendEnv } from '../BackendState.ts';
import { receiveSms, type Sms } from '../session/binding.ts';

/** Long enough for a person to leave the app before the phone is bound. */
const TRAVEL_TIME = 3000;

/** Stands for the phone network: phones hand their messages over here. */
export const phoneNetwork = new Hono<BackendEnv>().post('/', async (c) => {
  const { state } = c.var;
  const sms = await c.req.json<Sms>();
  void wait(TRAVEL_TIME).then(() => receiveSms(state, sms));
  return c.body(null, 204);
});
