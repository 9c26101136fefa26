import { runInThisContext } from 'node:vm';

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
