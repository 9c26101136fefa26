import { startBackend } from './startBackend.ts';

const port = await startBackend(Number(process.env.PORT ?? 3000));
console.log(`http://localhost:${port}`);
