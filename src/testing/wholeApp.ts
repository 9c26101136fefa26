import type * as Testing from '@testing-library/react-native/pure';
import { createHash } from 'node:crypto';
import { setImmediate as onNextTurn } from 'node:timers';
import type * as Entry from '@/app/HeadlessCheck';
import type * as Radio from '@/native/simulated/modules/connectivity';
import type * as Simulated from '@/native/simulated/phone';
import type * as RunningSystem from '@/native/simulated/runningSystem';
import { createControl } from '../../backend/control/createControl';
import type * as Backend from '../../backend/createBackend';

// A busy machine may be slow: what has a limit here counts by the clock below.
jest.setTimeout(180_000);

export type System = Parameters<typeof RunningSystem.chooseSystem>[0];

/** One run of the app: all of its modules, on the phone that outlives it. */
interface Run extends Pick<typeof Testing, 'act' | 'fireEvent'> {
  phone: Simulated.Phone;
  screen: Testing.RenderResult;
}

/**
 * The whole app on the simulated phone, beside a development backend, in one process and on one
 * clock. Time passes only while nobody works, so nothing depends on how busy the machine is.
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

  /** Until nobody has anything left to do at this moment. */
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

  /** Looks again and again until there is something. */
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

  /** Ends the app's process wherever it stands, and starts a new one, perhaps by a link. */
  async function start(link?: string): Promise<void> {
    runs += 1;
    const thisRun = runs;
    const now = Date.now();
    jest.resetModules();
    // Before any other module: many go by it as they load.
    const { Platform } = require('react-native') as typeof import('react-native');
    Object.defineProperty(Platform, 'OS', { value: system });
    const { render, act, fireEvent } =
      require('@testing-library/react-native/pure') as typeof Testing;
    // Forgets the timers of the last run. The library above has set the clock back as it was loaded.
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
    // Drawn in its own time, as on a phone.
    Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
    run = { phone, act, fireEvent, screen: await render(createElement(HeadlessCheck)) };
  }

  return {
    control: createControl('http://backend', server.fetch),
    start,
    pass,
    until,
    /** From now on looks at the app whenever a moment has passed. */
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
/** Longer than anything that the app or the server waits for. */
const PATIENCE = 60_000;

function setClock(now: number): void {
  jest.useFakeTimers({
    now,
    doNotFake: ['nextTick', 'setImmediate', 'clearImmediate', 'queueMicrotask'],
  });
}

function standInForNativeCode(): void {
  jest.doMock('react-native-view-shot', () => ({ captureRef: async () => '' }));
  // So that fades take their time on the clock.
  jest.doMock('@/designsystem/animation/nativeDriver', () => ({ nativeDriver: false }));
  // Tests find the web page by this name, and speak for it.
  jest.doMock('react-native-webview', () => {
    const { createElement } = require('react') as typeof import('react');
    return {
      WebView: ({ ref: _ref, ...page }: object & { ref?: unknown }) =>
        createElement('WebView', page),
    };
  });
  // An animation would look for its view in the phone's renderer, and fail the whole app.
  const renderer = 'react-native/Libraries/ReactNative/RendererProxy';
  jest.doMock(renderer, () => ({
    ...jest.requireActual<object>(renderer),
    findNodeHandle: () => null,
  }));
  // Nothing is measured here, and a list without sizes would stay at its first items.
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
  // Comes from another thread, and nobody here would know that it works.
  jest.spyOn(crypto.subtle, 'digest').mockImplementation(
    async (_, data) =>
      new Uint8Array(
        createHash('sha256')
          .update(new Uint8Array(data as ArrayBuffer))
          .digest(),
      ).buffer,
  );
}

/** All other modules are loaded anew with each start of the app. */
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

/** Of an operation that opens a store by its name. */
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
  /** Answers that a rule holds back. */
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
