// Runs the chat server on its own, with the hosted backend at BACKEND_URL:
// BACKEND_URL=… SERVICE_KEY=… [PORT=8080] node --import ./scripts/typescript.mjs server/chat/main.ts
import { createServer } from 'node:http';
import { startChatServer } from './chat.ts';
import { createServiceClient } from './chatDatabase.ts';

const { BACKEND_URL: url, SERVICE_KEY: serviceKey, JWT_SECRET: jwtSecret, PORT = '8080' } = process.env;
if (!url || !serviceKey) {
  console.error('The chat needs BACKEND_URL, the address of the backend, and SERVICE_KEY, its secret key.');
  process.exit(1);
}

const chatBackend = { url, serviceKey, jwtSecret };
const readOneRoom = () => createServiceClient(chatBackend).from('chat_rooms').select('training_id').limit(1);

// Health checks from the hosting provider always succeed, even if the backend is down. Otherwise the provider would
// restart the server, which could not load its rooms again. Only monitoring uses the path `/backend`.
const httpServer = createServer(async (request, response) => {
  if (request.url === '/backend' && (await readOneRoom()).error) response.statusCode = 503;
  response.end();
});
const chatServer = startChatServer(httpServer, Promise.resolve(chatBackend));
httpServer.listen(Number(PORT), () => console.log(`Chat ready on port ${PORT}`));

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, async () => {
    await chatServer.close();
    process.exit();
  });
}

// Without this request, nobody would notice a wrong URL or key before the first live training starts.
const { error, status } = await readOneRoom();
if (error) console.error(`The chat cannot read its backend: ${error.message}`);
if ([401, 403, 404].includes(status)) process.exit(1); // Other errors can be temporary.
