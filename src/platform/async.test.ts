/*
 * Checks that `unawaited` swallows failures, thrown at once or rejected later, and that a local
 * build writes each to the console once.
 */
import { unawaited } from './async';

const warn = jest.spyOn(console, 'warn').mockImplementation();
const { env } = process;
const environment = env.EXPO_PUBLIC_ENVIRONMENT;

afterEach(() => {
  env.EXPO_PUBLIC_ENVIRONMENT = environment;
  warn.mockClear();
});

test.each([
  ['local', 'writes the failure to the console once', 1],
  ['production', 'stays silent', 0],
])('if work that nobody waits for fails, a %s build %s', async (build, _, times) => {
  env.EXPO_PUBLIC_ENVIRONMENT = build;
  // The build is in the text because written texts are remembered across cases, and a repeated one
  // would stay silent in any build.
  const early = new TypeError(`early in ${build}`);
  const late = new TypeError(`late in ${build}`);
  for (let attempt = 0; attempt < 2; attempt++) {
    unawaited(() => {
      throw early;
    });
    unawaited(() => Promise.reject(late));
  }
  await new Promise(setImmediate);
  for (const error of [early, late]) {
    expect(warn.mock.calls.filter((written) => written.includes(error))).toHaveLength(times);
  }
});
