import type * as Testing from '@testing-library/react-native/pure';
import { createHash } from 'node:crypto';
import { setImmediate as onNextTurn } from 'node:timers';
import type * as Entry from '@/app/HeadlessCheck';
import type * as Radio from '@/native/simulated/modules/connectivity';
import type * as Simulated from '@/native/simulated/phone';
import type * as RunningSystem from '@/native/simulated/runningSystem';
import { createControl } from '../../backend/control/createControl';
import type * as Backend from '../../backend/createBackend';

// These tests may take long on a busy machine. Limits inside the tests follow the simulated clock.
jest.setTimeout(180_000);

export type System = Parameters<typeof RunningSystem.chooseSystem>[0];

/** One process of the app, with its own copies of all modules. The phone outlives it. */
interface Run extends Pick<typeof Testing, 'act' | 'fireEvent'> {
  phone: Simulated.Phone;
  screen: Testing.RenderResult;
}

/**
 * Creates the whole app on the simulated phone, together with a development backend, in one process
 * and on one clock. Time passes only while nothing is working, so the result doesn't depend on how
 * busy the machine is.
 */
export function createWorld(system: System = 'android') {
  setClock(Date.now());
  standInForNativeCode();
  keepAcrossRuns();
  (require('@/native/simulated/runningSystem') as typeof RunningSystem).chooseSystem(system);
  const server = startServer();
  let run: Run | undefined;
  let runs = 0;
  let watch = () => {};

  /** Waits until neither the app nor the backend has anything left to do at this moment. */
  async function rest(): Promise<void> {
    do {
      for (let turn = 0; turn < 4; turn += 1) {
        await new Promise((resolve) => onNextTurn(resolve));
      }
    } while (server.isBusy());
  }

  async function pass(milliseconds: number): Promise<void> {
    await rest();
    for (let left = milliseconds; left > 0; left -= TICK) {
      await jest.advanceTimersByTimeAsync(Math.min(TICK, left));
      server.sendDue();
      await rest();
      watch();
    }
  }

  /** Repeats `look` until it finds something. */
  async function until<T>(look: () => T | undefined | false, wanted: () => string): Promise<T> {
    for (const end = Date.now() + PATIENCE; Date.now() < end; await pass(TICK)) {
      await rest();
      const found = look();
      if (found) {
        return found;
      }
    }
    throw new Error(`Waited in vain for ${wanted()}`);
  }

  /**
   * Ends the app's process at whatever point it is, and starts a new one. A link can open the new
   * one.
   */
  async function start(link?: string): Promise<void> {
    runs += 1;
    const thisRun = runs;
    const now = Date.now();
    jest.resetModules();
    // This must come before any other module, because many read the system while they load.
    const { Platform } = require('react-native') as typeof import('react-native');
    Object.defineProperty(Platform, 'OS', { value: system });
    const { render, act, fireEvent } =
      require('@testing-library/react-native/pure') as typeof Testing;
    // Removes the timers of the last run. It also corrects the clock, which the library above has
    // reset while it was loading.
    setClock(now);

    const { phone } = require('@/native/simulated/phone') as typeof Simulated;
    const { overRadio } = require('@/native/simulated/modules/connectivity') as typeof Radio;
    const send = overRadio(server.fetch);
    globalThis.fetch = (...request) =>
      new Promise((resolve, reject) => {
        const hear =
          <T>(tell: (outcome: T) => void) =>
          (outcome: T) =>
            runs === thisRun && tell(outcome);
        send(...request).then(hear(resolve), hear(reject));
      });
    if (link) {
      phone.modules.AppLinks.change({ opening: link });
    }
    const { createElement } = require('react') as typeof import('react');
    const { HeadlessCheck } = require('@/app/HeadlessCheck') as typeof Entry;
    // Lets React draw in its own time, as on a phone.
    Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
    run = { phone, act, fireEvent, screen: await render(createElement(HeadlessCheck)) };
  }

  return {
    control: createControl('http://backend', server.fetch),
    start,
    pass,
    until,
    /** From now on, calls `look` each time that the clock has moved on. */
    watch: (look: () => void): void => {
      watch = look;
    },
    get run(): Run {
      if (!run) {
        throw new Error('The app doesn’t run');
      }
      return run;
    },
  };
}

const TICK = 100;
/**
 * How long `until` goes on, in milliseconds. Neither the app nor the server waits for anything that
 * long.
 */
const PATIENCE = 60_000;

function setClock(now: number): void {
  jest.useFakeTimers({
    now,
    doNotFake: ['nextTick', 'setImmediate', 'clearImmediate', 'queueMicrotask'],
  });
}

function standInForNativeCode(): void {
  jest.doMock('react-native-view-shot', () => ({ captureRef: async () => '' }));
  // Without the native driver, animations take their time on the simulated clock.
  jest.doMock('@/designsystem/animation/nativeDriver', () => ({ nativeDriver: false }));
  // Tests find the web page by this element's name, and send its events to the app.
  jest.doMock('react-native-webview', () => {
    const { createElement } = require('react') as typeof import('react');
    return {
      WebView: ({ ref: _ref, ...page }: object & { ref?: unknown }) =>
        createElement('WebView', page),
    };
  });
  // Otherwise an animation would look for its view in the phone's renderer, and make the whole app
  // fail.
  const renderer = 'react-native/Libraries/ReactNative/RendererProxy';
  jest.doMock(renderer, () => ({
    ...jest.requireActual<object>(renderer),
    findNodeHandle: () => null,
  }));
  // Nothing has a size in these tests, and lists would draw only their first items.
  const lists = '@react-native/virtualized-lists/Lists/VirtualizedListProps';
  const rules = jest.requireActual<object>(lists);
  jest.doMock(lists, () => ({ ...rules, initialNumToRenderOrDefault: () => 1000 }));
  const sizes = '@shopify/flash-list/dist/recyclerview/utils/measureLayout';
  const sized = (height: number) => () => ({ x: 0, y: 0, width: 360, height });
  jest.doMock(sizes, () => ({
    ...jest.requireActual<object>(sizes),
    measureParentSize: sized(780),
    measureFirstChildLayout: sized(780),
    measureItemLayout: sized(80),
  }));
  // The original runs on another thread, so `rest` couldn't tell that it is still working.
  jest.spyOn(crypto.subtle, 'digest').mockImplementation(
    async (_, data) =>
      new Uint8Array(
        createHash('sha256')
          .update(new Uint8Array(data as ArrayBuffer))
          .digest(),
      ).buffer,
  );
}

/**
 * These modules stay the same in every run. All others are loaded again at each start of the app.
 */
function keepAcrossRuns(): void {
  for (const name of [
    '@react-native-async-storage/async-storage',
    '@/native/simulated/phoneMemory',
  ]) {
    const module = require(name) as object;
    jest.doMock(name, () => module);
  }
  keepWhatIsOpened('@/native/simulated/secretTexts', 'textsInMemory');
  keepWhatIsOpened('@/db/openSqlite', 'openSqlite');
}

/** Makes an operation that opens a store return the same store in every run. */
function keepWhatIsOpened(module: string, operation: string): void {
  const { [operation]: open } = require(module) as Record<string, (name?: string) => unknown>;
  const opened = new Map<string | undefined, unknown>();
  jest.doMock(module, () => ({
    [operation]: (name?: string) => {
      if (!opened.has(name)) {
        opened.set(name, open?.(name));
      }
      return opened.get(name);
    },
  }));
}

function startServer() {
  /** Answers that a rule of the backend delays. */
  let late: { time: number; send: () => void }[] = [];
  let working = 0;
  jest.doMock('node:timers/promises', () => ({
    setTimeout: async (delay: number) => {
      working -= 1;
      await new Promise<void>((send) => late.push({ time: Date.now() + delay, send }));
      working += 1;
    },
  }));
  const { createBackend } = require('../../backend/createBackend') as typeof Backend;
  const backend = createBackend();

  async function answer(request: Request): Promise<Response> {
    let isBroken = false;
    const socket = { destroy: () => (isBroken = true) };
    working += 1;
    const response = await backend.fetch(request, { incoming: { socket } } as never);
    working -= 1;
    if (isBroken) {
      throw new TypeError('The connection has broken');
    }
    return response;
  }

  return {
    fetch: ((...input) => {
      const request = new Request(...input);
      const givenUp = new Promise<never>((_, reject) => {
        request.signal.addEventListener('abort', () => reject(new Error('Aborted')));
      });
      return Promise.race([answer(request), givenUp]);
    }) as typeof fetch,
    isBusy: () => working > 0,
    sendDue(): void {
      const due = late.filter(({ time }) => time <= Date.now());
      late = late.filter((one) => !due.includes(one));
      due.forEach(({ send }) => send());
    },
  };
}
