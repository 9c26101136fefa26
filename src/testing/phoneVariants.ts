import { runInThisContext } from 'node:vm';

/**
 * Loads modules again as they would load on a phone with this system, because many compute
 * constants (platform flags, sizes, tables) while they load. `load` must `require` what it needs.
 */
export function loadAs<T>(system: 'android' | 'ios', load: () => T): T {
  const react = jest.requireActual('react');
  let loaded: { value: T } | undefined;
  jest.isolateModules(() => {
    // There must be only one copy of React. Otherwise the test couldn't render components loaded
    // here.
    jest.doMock('react', () => react);
    const { Platform } = jest.requireActual<typeof import('react-native')>('react-native');
    Object.defineProperty(Platform, 'OS', { value: system, configurable: true });
    loaded = { value: load() };
  });
  if (!loaded) {
    throw new Error('Nothing was loaded');
  }
  return loaded.value;
}

/** Tests get a copy of `process`, but dates follow the time zone that the real one contains. */
const { env } = runInThisContext('process') as NodeJS.Process;

/** Runs a function as on a phone that is set to this time zone. */
export function inTimeZone<T>(zone: string, run: () => T): T {
  const before = env.TZ;
  env.TZ = zone;
  try {
    return run();
  } finally {
    env.TZ = before;
  }
}
