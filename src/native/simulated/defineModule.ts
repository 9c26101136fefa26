import type { NativeModules } from '../contracts';
import { createSignal, type Signal } from '../signal';
import { recall, remember } from './phoneMemory';

export type ModuleName = keyof NativeModules;
export type CallName<Name extends ModuleName> = keyof NativeModules[Name] & string;

interface Definition<Name extends ModuleName, Kept extends object, Run extends object> {
  /** The initial values of the state that stays when the app restarts. */
  kept?: Kept;
  /** The initial values of the state that is reset when the app restarts. */
  run?: Run;
  calls: (module: ModuleState<Kept & Run>) => NativeModules[Name];
  /** Returns false to simulate a build that lacks the module. */
  isInBuild?: (state: Kept & Run) => boolean;
  /**
   * Events that report a state. A new listener gets the current payload at once, and all listeners
   * get the new one when it changes.
   */
  stateEvents?: Record<string, (state: Kept & Run) => unknown>;
  /** The positions of secret arguments, which the log must not contain. */
  secrets?: Partial<Record<CallName<Name>, number[]>>;
  /** Deletes data that the module stores outside of this state. */
  reset?: () => Promise<void>;
}

interface ModuleState<State> {
  readonly state: State;
  change: (patch: Partial<State>) => void;
  raise: (event: string, payload?: unknown) => void;
}

export interface SimulatedModule<Name extends ModuleName, State> extends ModuleState<State> {
  calls: NativeModules[Name];
  isInBuild: () => boolean;
  secrets: Partial<Record<string, number[]>>;
  listen: (event: string, listener: (payload: unknown) => void) => () => void;
  whenChanged: Signal<{ state: State; before: State }>['listen'];
  /** Has to be called when the app restarts. */
  restart: () => void;
  /** Resets the module to its initial state. The phone's memory has to be cleared before. */
  reset: () => Promise<void>;
}

/** Creates a native module of the simulated phone, with its state and its calls. */
export function defineModule<
  Name extends ModuleName,
  Kept extends object = object,
  Run extends object = object,
>(name: Name, definition: Definition<Name, Kept, Run>): SimulatedModule<Name, Kept & Run> {
  type State = Kept & Run;
  const kept = (definition.kept ?? {}) as Kept;
  const run = (definition.run ?? {}) as Run;
  const stateEvents = definition.stateEvents ?? {};
  const events = new Map<string, Signal<unknown>>();
  const changed = createSignal<{ state: State; before: State }>();
  let state: State = { ...kept, ...recall(name, {}), ...run };

  function eventSignal(event: string): Signal<unknown> {
    const signal = events.get(event) ?? createSignal<unknown>();
    events.set(event, signal);
    return signal;
  }

  function raise(event: string, payload?: unknown) {
    eventSignal(event).send(payload);
  }

  function setState(next: State) {
    const before = state;
    state = next;
    for (const [event, payloadOf] of Object.entries(stateEvents)) {
      const payload = payloadOf(state);
      if (JSON.stringify(payload) !== JSON.stringify(payloadOf(before))) {
        raise(event, payload);
      }
    }
    changed.send({ state, before });
  }

  function change(patch: Partial<State>) {
    const next = { ...state, ...patch };
    const keptKeys = Object.keys(kept) as (keyof Kept)[];
    if (keptKeys.length > 0) {
      remember(name, Object.fromEntries(keptKeys.map((key) => [key, next[key]])));
    }
    setState(next);
  }

  const module: SimulatedModule<Name, State> = {
    get state() {
      return state;
    },
    change,
    raise,
    calls: {} as NativeModules[Name],
    isInBuild: () => definition.isInBuild?.(state) ?? true,
    secrets: definition.secrets ?? {},
    listen: (event, listener) => {
      const payloadOf = stateEvents[event];
      if (payloadOf) {
        listener(payloadOf(state));
      }
      return eventSignal(event).listen(listener);
    },
    whenChanged: changed.listen,
    restart: () => setState({ ...state, ...run }),
    reset: async () => {
      setState({ ...kept, ...run });
      await definition.reset?.();
    },
  };
  module.calls = definition.calls(module);
  return module;
}
