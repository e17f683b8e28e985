import { createServer } from './app.ts';

const { PORT = '8080', DATA_DIR = '.data', APP_DIR, TOKEN_LIFE, DEMO_ROWS } = process.env;

const server = await createServer({
  dataDir: DATA_DIR,
  appDir: APP_DIR,
  manyRows: Number(DEMO_ROWS ?? 0),
  tokenLife: TOKEN_LIFE ? Number(TOKEN_LIFE) : undefined,
});
await server.listen({ port: Number(PORT), host: 'localhost' });
console.log(`listening ${PORT}`);
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => void server.close());
