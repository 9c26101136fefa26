/**
 * Runs all checks, in parallel where possible. The last line of the output is "N passed, N failed",
 * which CI reads. With --android it also builds the Android bundles of a local build and of a
 * release.
 */
import { spawn } from 'node:child_process';
import { mkdir, readFile, rm } from 'node:fs/promises';
import { delimiter, resolve } from 'node:path';
import { text } from 'node:stream/consumers';
import { chromiumPath } from './chromiumPath.ts';

interface Count {
  passed: number;
  failed: number;
}

const UNIT_REPORT = 'test-results/unit.json';
const BROWSER_REPORT = 'test-results/browser.json';
const RELEASE = 'dist/android-release';

// Child processes inherit this, so the commands below find tsc, jest and the others without npx.
process.env.PATH = [resolve('node_modules/.bin'), process.env.PATH].join(delimiter);
process.env.NO_COLOR = '1';
// Playwright's JSON reporter writes to this file, which leaves the command's output to the list
// reporter.
process.env.PLAYWRIGHT_JSON_OUTPUT_FILE = resolve(BROWSER_REPORT);
// An old report must not survive: if a command died before writing its own, the old numbers would
// be counted.
await rm('test-results', { recursive: true, force: true });
await mkdir('test-results');

const counts = await Promise.all([
  run('types', 'tsc --noEmit'),
  run('lint', 'oxlint'),
  run('format', 'oxfmt --check'),
  run('unit tests', `jest --ci --json --outputFile=${UNIT_REPORT}`, countUnitTests),
  buildAndBrowse(),
]);
const total = counts.reduce(add);
console.log(`${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed > 0 ? 1 : 0;

async function buildAndBrowse(): Promise<Count> {
  // Chromium is unpacked, if need be, during the build. The path is ignored here; the call only
  // gets the work done before the browser tests start.
  const [build] = await Promise.all([run('web build', 'npm run build:web'), chromiumPath()]);
  if (build.failed > 0) {
    return build;
  }
  const rest = [run('browser tests', 'playwright test --reporter=list,json', countBrowserTests)];
  if (process.argv.includes('--android')) {
    rest.push(buildForPhones());
  }
  return (await Promise.all(rest)).reduce(add, build);
}

/**
 * The awaits inside the array make the two builds run one after the other. The releases are
 * compared only if both succeeded.
 */
async function buildForPhones(): Promise<Count> {
  const builds = [
    await run('Android build', 'npm run build:android'),
    await run(
      'Android release',
      `EXPO_PUBLIC_ENVIRONMENT=production npm run build:android -- --output-dir ${RELEASE}`,
    ),
  ];
  const total = builds.reduce(add);
  if (total.failed > 0) {
    return total;
  }
  const command = `node tools/checkRelease.ts dist/android ${RELEASE}`;
  return add(total, await run('no part for developers in the release', command));
}

/**
 * Runs a command as one check. `count` can read the number of single tests from the command's
 * report.
 */
async function run(name: string, command: string, count?: () => Promise<Count>): Promise<Count> {
  const start = performance.now();
  // The shell is needed for the redirection and for variables set in front of a command.
  const child = spawn(`${command} 2>&1`, { shell: true, stdio: ['ignore', 'pipe', 'inherit'] });
  // Listening starts before the output is read, because the event could otherwise fire unnoticed
  // and the wait would never end.
  const closed = new Promise<number | null>((done) => child.once('close', done));
  const output = await text(child.stdout);
  const succeeded = (await closed) === 0;

  // Without `count`, or when the report can't be read, the whole command counts as one check.
  const counted = (await count?.().catch(() => undefined)) ?? {
    passed: succeeded ? 1 : 0,
    failed: 0,
  };
  // A command can fail although no single test did: 40 passed, 0 failed and exit code 1 become 40
  // passed, 1 failed.
  if (!succeeded && counted.failed === 0) {
    counted.failed = 1;
  }
  const seconds = ((performance.now() - start) / 1000).toFixed(1);
  const result = count ? `${counted.passed} passed, ${counted.failed} failed` : '';
  console.log(`${succeeded ? '✓' : '✗'} ${name} (${seconds} s) ${result}`);
  if (!succeeded) {
    console.log(output);
  }
  return counted;
}

async function countUnitTests(): Promise<Count> {
  const report = JSON.parse(await readFile(UNIT_REPORT, 'utf8')) as {
    numPassedTests: number;
    numFailedTests: number;
    numRuntimeErrorTestSuites: number;
  };
  // A suite that crashes while loading has no failed tests of its own, so it is added as one
  // failure.
  return {
    passed: report.numPassedTests,
    failed: report.numFailedTests + report.numRuntimeErrorTestSuites,
  };
}

async function countBrowserTests(): Promise<Count> {
  const { stats } = JSON.parse(await readFile(BROWSER_REPORT, 'utf8')) as {
    stats: { expected: number; unexpected: number };
  };
  // Playwright counts skipped and flaky tests separately, so they appear in neither number.
  return { passed: stats.expected, failed: stats.unexpected };
}

function add(a: Count, b: Count): Count {
  return { passed: a.passed + b.passed, failed: a.failed + b.failed };
}
