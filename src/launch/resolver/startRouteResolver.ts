import { rootBackContext, setRootBackContext } from '@/navigation/rootBackContext';
import { dispatch, whenStateChanges } from '@/platform/store/storeRef';
import { authenticateThunk } from '../gate/authenticateThunk';
import { createEntryFollower } from './createEntryFollower';
import { createHandOver } from './createHandOver';
import { createLander } from './createLander';
import { createUserStateCaller } from './createUserStateCaller';
import { isCheckDue, nextBackContext } from './launchRules';
import { readLaunchView, type LaunchView } from './LaunchView';
import { reactToSession } from './reactToSession';

/** One concern of the launch: it looks at what has changed, and acts on it. */
type Step = (now: LaunchView, before?: LaunchView) => void;

/**
 * Leads the user from every entry into the app to the page that it asks for. Start it once the
 * navigator is ready. It acts in the very turn in which the state changes: a moment later a landing
 * page that may open could have been taken back.
 */
export function startRouteResolver(): () => void {
  const userState = createUserStateCaller();

  const steps: readonly Step[] = [
    createHandOver(),
    (now) => {
      if (isCheckDue(now)) {
        void dispatch(authenticateThunk());
      }
    },
    ({ isOnline }, before) => {
      if (isOnline && before?.isOnline === false) {
        userState.retryIfHeldByNetwork();
      }
    },
    ({ entry }, before) => {
      if (entry !== before?.entry) {
        setRootBackContext(nextBackContext(rootBackContext(), entry, before?.entry));
      }
    },
    createEntryFollower(userState.call),
    ({ session }, before) => reactToSession(session, before?.session, userState.call),
    createLander(),
  ];
  return followLaunch(steps);
}

/** Runs the steps now and after each change. What a step changes itself is looked at after the last. */
function followLaunch(steps: readonly Step[]): () => void {
  let before: LaunchView | undefined;
  let isRunning = false;
  function follow() {
    if (isRunning) {
      return;
    }
    isRunning = true;
    try {
      for (let now = readLaunchView(); !isSameView(now, before); now = readLaunchView()) {
        const last = before;
        before = now;
        steps.forEach((step) => step(now, last));
      }
    } finally {
      isRunning = false;
    }
  }
  follow();
  return whenStateChanges(follow);
}

function isSameView(one: LaunchView, other?: LaunchView): boolean {
  const names = Object.keys(one) as (keyof LaunchView)[];
  return other !== undefined && names.every((name) => one[name] === other[name]);
}
