import { runInThisContext } from 'node:vm';

/**
 * Loads modules afresh as they load on a phone of the given system, so that everything they settle
 * at load (platform flags, sizes, tables) follows it. `load` must `require` what it needs.
 */
export function loadAs<T>(system: 'android' | 'ios', load: () => T): T {
  const react = jest.requireActual('react');
  let loaded: { value: T } | undefined;
  jest.isolateModules(() => {
    // One copy of React, or components loaded here could not be rendered by the test.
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

/** Tests see a copy of the process; dates follow the zone that the real one names. */
const { env } = runInThisContext('process') as NodeJS.Process;

/** Runs as on a phone that is set to the given zone. */
export function inTimeZone<T>(zone: string, run: () => T): T {
  const before = env.TZ;
  env.TZ = zone;
  try {
    return run();
  } finally {
    env.TZ = before;
  }
}
