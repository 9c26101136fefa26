import { now, setChance } from '@/platform/chance';
import { needUpcall } from '@/platform/upcalls/upcalls';
import type { NativeModules } from '../contracts';
import { BACK_KEY_PRESS } from '../contracts/appState';
import { createSignal } from '../signal';
import type { CallName, ModuleName } from './defineModule';
import { modules } from './modules';
import { overRadio } from './modules/connectivity';
import { received, whenReceived } from './modules/outsideServices';
import {
  openNotification,
  receivePush,
  renewPushToken,
  startFromNotification,
} from './modules/push';
import { forgetEverything, isInPage, recall, remember } from './phoneMemory';
import { chooseSystem, runningSystem } from './runningSystem';

type Operation = (...args: unknown[]) => unknown;
type Calls = Record<string, Operation>;
type Answer<
  Name extends ModuleName,
  Call extends CallName<Name>,
> = NativeModules[Name][Call] extends (...args: never[]) => infer Result ? Awaited<Result> : never;

/** A scripted answer for one call. It may call `ask` to get the module's own answer. */
type Step = (ask: () => unknown) => unknown;

interface LoggedCall {
  module: string;
  call: string;
  args: unknown[];
  /** Epoch milliseconds. */
  time: number;
}

/** The native calls of this run, oldest first. */
const callLog: LoggedCall[] = [];
const whenCalled = createSignal<LoggedCall>();
const MOST_CALLS = 1000;

const CLOCK = 'clock';
let clockShift = recall(CLOCK, 0);

let steps = new Map<string, Step[]>();
let installed = installModules();

/**
 * The simulated phone, which answers all native calls in the browser and in tests. The panel and
 * the tests control it with the functions below. In a page, it is available as `window.phone`.
 */
export const phone = {
  /**
   * The modules with their state, which can be changed like this:
   * `phone.modules.Connectivity.change({ network: '2g' })`
   */
  modules,

  /** Everything that outside services have received, oldest first. */
  events: received,
  /** Returns the logged calls of a module, oldest first. */
  calls: (name: ModuleName, call?: string): LoggedCall[] =>
    callLog.filter((entry) => entry.module === name && (!call || entry.call === call)),
  callLog,

  /** Raises a native event. */
  raise: (name: ModuleName, event: string, payload?: unknown) =>
    modules[name].raise(event, payload),
  /**
   * Presses the back key. If a page of the phone covers the app, it closes. Otherwise, the app gets
   * the event.
   */
  pressBack() {
    const {
      Documents,
      FreshchatSdk,
      ImagePicker,
      RiloUpiHandlerModule,
      ShareSheet,
      UpswingSdkModule,
    } = modules;
    const page =
      FreshchatSdk.state.help ??
      Documents.state.viewer ??
      ShareSheet.state.sheet ??
      ImagePicker.state.picker ??
      UpswingSdkModule.state.page ??
      RiloUpiHandlerModule.state.pinPage;
    if (page) {
      page.leave();
    } else {
      modules.BackKey.raise(BACK_KEY_PRESS);
    }
  },

  receivePush,
  renewPushToken,
  openNotification,
  startFromNotification,

  /**
   * Scripts the answer of the next call. Several answers are used in their order. A promise delays
   * the answer.
   */
  answer<Name extends ModuleName, Call extends CallName<Name>>(
    name: Name,
    call: Call,
    value: Answer<Name, Call> | Promise<Answer<Name, Call>>,
  ) {
    script(name, call, async () => value);
  },
  reject<Name extends ModuleName>(name: Name, call: CallName<Name>, error: unknown) {
    script(name, call, async () => {
      throw error;
    });
  },
  delay<Name extends ModuleName>(name: Name, call: CallName<Name>, milliseconds: number) {
    script(name, call, async (ask) => {
      await new Promise((resolve) => setTimeout(resolve, milliseconds));
      return await ask();
    });
  },
  /** Removes a module or one of its calls, as in builds that lack it. */
  remove<Name extends ModuleName>(name: Name, call?: CallName<Name>) {
    const { [name]: calls, ...others } = installed;
    const left = Object.entries(calls ?? {}).filter(([key]) => key !== call);
    installed = call ? { ...others, [name]: Object.fromEntries(left) } : others;
  },

  /** How far the phone's clock is ahead of the real time, in milliseconds. */
  clockShift: () => clockShift,
  shiftClock(milliseconds: number) {
    clockShift = milliseconds;
    remember(CLOCK, milliseconds);
  },

  /** Returns the number of payments that the app has stored. */
  countPayments: async () => needUpcall('countPayments')(),

  system: runningSystem,
  chooseSystem,

  /** Restarts the app, while the phone keeps its settings. In a page, reload the page instead. */
  restart() {
    received.length = 0;
    callLog.length = 0;
    Object.values(modules).forEach((module) => module.restart());
  },
  /** Resets the phone to its initial state, and clears its secure storage. */
  async reset() {
    forgetEverything();
    steps = new Map();
    installed = installModules();
    await Promise.all(Object.values(modules).map((module) => module.reset()));
    received.length = 0;
    callLog.length = 0;
  },

  /**
   * Calls the listener after each change of a module's state, each call, and each event for an
   * outside service.
   */
  whenChanged(listener: () => void): () => void {
    const stops = [
      whenCalled.listen(listener),
      whenReceived.listen(listener),
      ...Object.values(modules).map((module) => module.whenChanged(listener)),
    ];
    return () => stops.forEach((stop) => stop());
  },

  findModule: (name: string): Record<string, unknown> | undefined =>
    Object.hasOwn(installed, name) && modules[name as ModuleName].isInBuild()
      ? installed[name]
      : undefined,
  listen: (name: string, event: string, listener: (payload: unknown) => void): (() => void) =>
    Object.hasOwn(installed, name)
      ? modules[name as ModuleName].listen(event, listener)
      : () => undefined,
};

export type Phone = typeof phone;

if (isInPage) {
  setChance({ now: () => Date.now() + clockShift });
  window.fetch = overRadio(window.fetch.bind(window));
  Object.assign(window, { phone });
}

function installModules(): Partial<Record<string, Calls>> {
  const entries = Object.entries(modules).map(([name, { calls, secrets }]) => {
    const wrapped = Object.entries(calls as Calls).map(([call, operation]): [string, Operation] => [
      call,
      (...args) => {
        logCall(name, call, args, secrets[call]);
        const ask = () => operation(...args);
        const step = steps.get(`${name}.${call}`)?.shift();
        return step ? step(ask) : ask();
      },
    ]);
    return [name, Object.fromEntries(wrapped)];
  });
  return Object.fromEntries(entries);
}

function logCall(module: string, call: string, args: unknown[], secrets: number[] = []): void {
  const shown = args.map((argument, position) => (secrets.includes(position) ? '•••' : argument));
  const entry = { module, call, args: shown, time: now() };
  callLog.push(entry);
  callLog.splice(0, callLog.length - MOST_CALLS);
  whenCalled.send(entry);
}

function script(name: string, call: string, step: Step): void {
  const key = `${name}.${call}`;
  steps.set(key, [...(steps.get(key) ?? []), step]);
}
