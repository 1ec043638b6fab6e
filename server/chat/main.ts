// The chat alone, beside a hosted backend:
// BACKEND_URL=… SERVICE_KEY=… [PORT=8080] node --import ./scripts/typescript.mjs server/chat/main.ts
import { createServer } from 'node:http';
import { openChat } from './chat.ts';
import { operator } from './tables.ts';

const { BACKEND_URL: url, SERVICE_KEY: serviceKey, JWT_SECRET: jwtSecret, PORT = '8080' } = process.env;
if (!url || !serviceKey) {
  console.error('The chat needs BACKEND_URL, the address of the backend, and SERVICE_KEY, its secret key.');
  process.exit(1);
}

const backend = { url, serviceKey, jwtSecret };
const server = createServer((_, reply) => reply.end()); // whoever asks whether it runs
const chat = openChat(server, Promise.resolve(backend));
server.listen(Number(PORT), () => console.log(`Chat ready on port ${PORT}`));

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, async () => {
    await chat.close();
    process.exit();
  });
}

// A wrong address or key would otherwise show only when the first live begins.
const { error, status } = await operator(backend).from('chat_rooms').select('training_id').limit(1);
if (error) console.error(`The chat cannot read its backend: ${error.message}`);
if ([401, 403, 404].includes(status)) process.exit(1); // any other failure may pass
