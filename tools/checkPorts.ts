/**
 * Checks that the three ports of the server are free, and fails if one is taken. `npm start` runs
 * this before its long web build, so that the user needn't wait for the build to learn of the
 * problem.
 */
import { once } from 'node:events';
import { createServer } from 'node:net';

const first = Number(process.env.PORT ?? 3000);
for (const port of first === 0 ? [] : [first, first + 1, first + 2]) {
  if (await isTaken(port)) {
    console.error(
      `Port ${port} is taken: stop the program that uses it, or choose other ports, such as PORT=${first + 100}.`,
    );
    process.exit(1);
  }
}

async function isTaken(port: number): Promise<boolean> {
  const server = createServer().listen(port, '127.0.0.1');
  try {
    await once(server, 'listening');
    return false;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EADDRINUSE') {
      return true;
    }
    throw error;
  } finally {
    server.close();
  }
}
