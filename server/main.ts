/*
 * Starts the server with settings from the environment and closes it on SIGINT or SIGTERM.
 */
import { createServer } from './app.ts';

const { PORT = '8080', DATA_DIR = '.data', APP_DIR, TOKEN_LIFE, DEMO_ROWS, TEST_SWITCHES } = process.env;

/**
 * An unset token life stays undefined, as Number(undefined) would give NaN.
 */
const server = await createServer({
  dataDir: DATA_DIR,
  appDir: APP_DIR,
  tokenLife: TOKEN_LIFE ? Number(TOKEN_LIFE) : undefined,
  manyRows: Number(DEMO_ROWS ?? 0),
  testSwitches: TEST_SWITCHES === '1',
});
await server.listen({ port: Number(PORT), host: 'localhost' });
console.log(`listening ${PORT}`);
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => void server.close());
