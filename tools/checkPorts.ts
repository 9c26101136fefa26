/** Ends the command at once if another program has a port that the server needs: a build is long. */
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
