import { join } from 'node:path';
import { createSchema, keepRefusalCodes, keepRights, moveSampleDates, PARSERS, ROLES } from './database.ts';
import { photoStorage } from './photoStorage.ts';
import { temporaryFolder } from './savedData.ts';

process.env.EXPERIMENTAL_STORAGE = '1'; // read while the package loads, so it is imported later

type Options = {
  url: string;
  /** Holds database and photos; without it the data live in memory. */
  folder?: string;
  /** The folder is still empty. */
  isNew: boolean;
  jwtSecret: string;
  sendMail: (mail: { to: string; subject: string; text?: string }) => void;
};

/** Database, REST, sign-in and storage, as a hosted project answers. */
export async function openApi({ url, folder, isNew, jwtSecret, sendMail }: Options) {
  const { App } = await import('@supabase/lite');
  const { createPgliteConnection } = await import('@supabase/lite/pglite');
  const connection = await createPgliteConnection({
    url: folder ? join(folder, 'database') : 'memory://',
    pgliteOptions: { parsers: PARSERS },
  });
  keepRefusalCodes(connection);
  keepRights(connection);
  if (isNew) await connection.driver.exec(ROLES);

  const app = new App({
    connection,
    storage: { enabled: true },
    auth: {
      enabled: true,
      jwt_secret: jwtSecret,
      jwt_expiry: 3600,
      site_url: 'http://localhost:8081',
      email: { enable_confirmations: true, otp_length: 6, max_frequency: '0s', double_confirm_changes: false },
    },
    options: {
      server: { apiKeys: false, disableStudio: true }, // any public key will do
      drivers: { email: { send: async (mail: Parameters<typeof sendMail>[0]) => sendMail(mail) } },
    },
  });
  app._storageAdapter = photoStorage(folder ? join(folder, 'photos') : temporaryFolder()) as never;
  await app.init();
  await app.ensureSystemSchema();
  // the API never notices tables that are made after its first request
  if (isNew) await createSchema(connection, url);
  else await moveSampleDates(connection);

  let lastAnswer: Promise<unknown> = Promise.resolve();

  /** One request after another: they share one connection, where the failure of one would undo what another writes. */
  async function ask(request: Request, peerAddress: string): Promise<Response> {
    // Nobody waits for a slow upload.
    const whole = request.body ? new Request(request, { body: await request.arrayBuffer() }) : request;
    const reply = lastAnswer.then(() => app.fetch(whole, { peerAddress }));
    lastAnswer = reply.catch(() => {});
    return reply;
  }

  /** Closes two gaps of the package on the way. */
  async function answer(request: Request, peerAddress: string) {
    const { pathname } = new URL(request.url);
    const isList = pathname.startsWith('/storage/v1/object/list/');
    if (pathname !== '/auth/v1/verify' && !isList) return ask(request, peerAddress);

    const body = await request
      .clone()
      .json()
      .catch(() => null);
    if (!body) return ask(request, peerAddress);
    if (body.type === 'email') body.type = 'magiclink'; // it does not know "email"
    const reply = await ask(new Request(request, { body: JSON.stringify(body) }), peerAddress);
    if (!isList || !body.prefix || !reply.ok) return reply;
    const files: { name: string }[] = await reply.json(); // it names them with their folder
    return Response.json(files.map((file) => ({ ...file, name: file.name.slice(body.prefix.length + 1) })));
  }

  return { answer, database: connection.driver, close: () => connection.close() };
}
