/**
 * Starts the app with hot reload. The development backend forwards to the bundler, so one address
 * serves both.
 */
import { spawn, type ChildProcess } from 'node:child_process';
import { createInterface } from 'node:readline';
import './checkPorts.ts';

const metroPort = process.env.METRO_PORT ?? '8081';
const metroOrigin = `http://localhost:${metroPort}`;

const started: ChildProcess[] = [];
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.on(signal, () => started.forEach((child) => child.kill()));
}

const bundler = spawn(process.execPath, ['tools/expo.ts', 'start', '--port', metroPort], {
  stdio: ['ignore', 'pipe', 'inherit'],
});
started.push(bundler);

for await (const line of createInterface(bundler.stdout)) {
  if (line.includes(metroOrigin)) {
    // The bundler is ready. Its own address isn't printed, because the app is opened through the
    // backend.
    started.push(
      spawn(
        process.execPath,
        [
          '--disable-warning=ExperimentalWarning',
          '--watch',
          '--watch-preserve-output',
          'backend/main.ts',
        ],
        {
          env: { ...process.env, METRO_ORIGIN: metroOrigin },
          stdio: 'inherit',
        },
      ),
    );
  } else {
    console.log(line);
  }
}
