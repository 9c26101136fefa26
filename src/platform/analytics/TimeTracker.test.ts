/*
 * Drives the two singletons, TimeTracker with a hand-set clock and MountTrackUtil with repeated
 * points, and checks what they report. The tracker's calls follow the life of a flow: start,
 * checkpoints and parameters, then one send that removes it.
 */
import { phone } from '@/native/simulated/phone';
import { setChance } from '@/platform/chance';
import { MountTrackUtil, TimeTracker, TrackerEventNames } from './TimeTracker';

const flow = TrackerEventNames.TRANSACTION;

test('a flow is reported once, with the checkpoints and parameters since its last start', () => {
  const tracker = TimeTracker.getInstance();
  let time = 0;
  const restore = setChance({ now: () => time });
  const at = (milliseconds: number) => {
    time = 50_000 + milliseconds;
    return tracker;
  };

  // Without a running flow these three calls do nothing, so neither 'early' nor an event appears.
  tracker.addCheckpoint(flow, 'before any start');
  tracker.addParams(flow, { early: true });
  tracker.sendEvent(flow);
  at(-9000).initializeEvent(flow, { mode: 'CONTACT' });
  at(-8000).addCheckpoint(flow, 'given up');

  at(0).initializeEvent(flow, { mode: 'SCAN' });
  at(0).addCheckpoint(flow, 'amt-pg_ld');
  at(100).addCheckpoint(flow, 'pay-act_init');
  // A repeated checkpoint overwrites the earlier one when the times become an object, so 5200 is
  // reported, not 100.
  at(5200).addCheckpoint(flow, 'pay-act_init');
  // The measured timeTaken is spread after the params, so 59,000 - 50,000 = 9000 replaces 'own'.
  at(5300).addParams(flow, { bankListCount: 2, timeTaken: 'own' });
  at(9000).sendEvent(flow);
  at(9100).sendEvent(flow);
  restore();

  expect(phone.calls('NewRelicAgent').map(({ args }) => args)).toEqual([
    ['TIME_TRACKER', 'TRANSACTION_TIME_TRACKER', expect.any(Object)],
  ]);
  expect(phone.events).toHaveLength(1);
  expect(phone.events[0]?.attributes).toMatchObject({
    'amt-pg_ld': 0,
    'pay-act_init': 5200,
    mode: 'SCAN',
    bankListCount: 2,
    startTimeInMs: 50_000,
    timeTaken: 9000,
  });
  expect(phone.events[0]?.attributes).not.toHaveProperty('given up');
});

test('only the first call for a known point reports a first mount', () => {
  const ask = (point: string) => MountTrackUtil.getInstance().fetchAndUpdateIsFirstMount(point);
  const points = ['BOTTOM_TAB_MOUNT', 'BOTTOM_TAB_MOUNT', 'APP_LAUNCH', 'elsewhere'];
  expect(points.map(ask)).toEqual([true, false, true, undefined]);
});
