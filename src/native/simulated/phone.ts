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

/** Decides the outcome of one call in place of the module, which it may ask. */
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
 * The simulated phone: it answers every native call in the browser and in tests. The panel, browser
 * tests (as `window.phone`) and unit tests drive it with the operations below.
 */
export const phone = {
  /** The modules with their state: `phone.modules.Connectivity.change({ network: '2g' })`. */
  modules,

  /** What outside services received and which native calls were made, oldest first. */
  events: received,
  calls: (name: ModuleName, call?: string): LoggedCall[] =>
    callLog.filter((entry) => entry.module === name && (!call || entry.call === call)),
  callLog,

  /** Raises a native event by hand. */
  raise: (name: ModuleName, event: string, payload?: unknown) =>
    modules[name].raise(event, payload),
  /** A page that the phone lays over the app takes the press, else the app hears of it. */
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

  /** The next call answers so; several are used up in their order. A promise may answer late. */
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
  /** Takes a module, or one call of it, out of the phone, as in builds that lack it. */
  remove<Name extends ModuleName>(name: Name, call?: CallName<Name>) {
    const { [name]: calls, ...others } = installed;
    const left = Object.entries(calls ?? {}).filter(([key]) => key !== call);
    installed = call ? { ...others, [name]: Object.fromEntries(left) } : others;
  },

  /** How far the phone's clock is ahead, in milliseconds; time that has passed for the app. */
  clockShift: () => clockShift,
  shiftClock(milliseconds: number) {
    clockShift = milliseconds;
    remember(CLOCK, milliseconds);
  },

  /** How many payments the app has stored. */
  countPayments: async () => needUpcall('countPayments')(),

  system: runningSystem,
  chooseSystem,

  /** Begins a new run of the app, while the phone keeps its settings. In a page, reload instead. */
  restart() {
    received.length = 0;
    callLog.length = 0;
    Object.values(modules).forEach((module) => module.restart());
  },
  /** Makes the phone as new, its secure storage too. */
  async reset() {
    forgetEverything();
    steps = new Map();
    installed = installModules();
    await Promise.all(Object.values(modules).map((module) => module.reset()));
    received.length = 0;
    callLog.length = 0;
  },

  /** Hears of every change: a module's state, a call, an event for a service. */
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
