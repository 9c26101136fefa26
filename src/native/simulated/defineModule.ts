import type { NativeModules } from '../contracts';
import { createSignal, type Signal } from '../signal';
import { recall, remember } from './phoneMemory';

export type ModuleName = keyof NativeModules;
export type CallName<Name extends ModuleName> = keyof NativeModules[Name] & string;

interface Definition<Name extends ModuleName, Kept extends object, Run extends object> {
  /** State that the phone keeps when the app restarts, with its values on a new phone. */
  kept?: Kept;
  /** State that each run of the app begins anew. */
  run?: Run;
  calls: (module: ModuleState<Kept & Run>) => NativeModules[Name];
  /** Some builds of the app lack the module. */
  isInBuild?: (state: Kept & Run) => boolean;
  /** Events that tell a state: a new listener hears it at once, all hear it when it changes. */
  standing?: Record<string, (state: Kept & Run) => unknown>;
  /** Positions of arguments that no log may show. */
  secrets?: Partial<Record<CallName<Name>, number[]>>;
  /** Makes new what the module keeps elsewhere. */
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
  /** The app's process ends and starts again. */
  restart: () => void;
  /** The phone is as new; its memory has been emptied before. */
  reset: () => Promise<void>;
}

/** A native module of the simulated phone: its state and its answers. */
export function defineModule<
  Name extends ModuleName,
  Kept extends object = object,
  Run extends object = object,
>(name: Name, definition: Definition<Name, Kept, Run>): SimulatedModule<Name, Kept & Run> {
  type State = Kept & Run;
  const kept = (definition.kept ?? {}) as Kept;
  const run = (definition.run ?? {}) as Run;
  const standing = definition.standing ?? {};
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

  function become(next: State) {
    const before = state;
    state = next;
    for (const [event, payloadOf] of Object.entries(standing)) {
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
    become(next);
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
      const payloadOf = standing[event];
      if (payloadOf) {
        listener(payloadOf(state));
      }
      return eventSignal(event).listen(listener);
    },
    whenChanged: changed.listen,
    restart: () => become({ ...state, ...run }),
    reset: async () => {
      become({ ...kept, ...run });
      await definition.reset?.();
    },
  };
  module.calls = definition.calls(module);
  return module;
}
