import { join } from 'node:path';
import {
  CREATE_ROLES_SQL,
  createSchema,
  keepErrorCodes,
  moveSampleDates,
  preventAutomaticGrants,
  VALUE_PARSERS,
} from './database.ts';
import { createPhotoStorage } from './photoStorage.ts';
import { createTemporaryFolder } from './savedData.ts';

// `@supabase/lite` reads this variable while it loads. This is why `startApi` imports it.
process.env.EXPERIMENTAL_STORAGE = '1';

type Options = {
  url: string;
  /** Folder of the database and the photos. Without it, the data is lost when the process ends. */
  folder?: string;
  /** True when there is no database yet. */
  isNew: boolean;
  jwtSecret: string;
  sendMail: (mail: { to: string; subject: string; text?: string }) => void;
};

/** Starts the database with its REST, sign-in and storage APIs. They respond as those of a hosted project do. */
export async function startApi({ url, folder, isNew, jwtSecret, sendMail }: Options) {
  const { App } = await import('@supabase/lite');
  const { createPgliteConnection } = await import('@supabase/lite/pglite');
  const connection = await createPgliteConnection({
    url: folder ? join(folder, 'database') : 'memory://',
    pgliteOptions: { parsers: VALUE_PARSERS },
  });
  keepErrorCodes(connection);
  preventAutomaticGrants(connection);
  if (isNew) await connection.driver.exec(CREATE_ROLES_SQL);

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
      server: { apiKeys: false, disableStudio: true }, // Every public key is accepted.
      drivers: { email: { send: async (mail: Parameters<typeof sendMail>[0]) => sendMail(mail) } },
    },
  });
  app._storageAdapter = createPhotoStorage(folder ? join(folder, 'photos') : createTemporaryFolder()) as never;
  await app.init();
  await app.ensureSystemSchema();
  // The package does not find tables that are created after its first request, so they must be created now.
  if (isNew) await createSchema(connection, url);
  else await moveSampleDates(connection);

  let lastResponse: Promise<unknown> = Promise.resolve();

  /**
   * Handles one request at a time. All requests share one database connection, so a request that fails would also undo
   * the changes of another one that runs at the same time.
   */
  async function handleInTurn(request: Request, peerAddress: string): Promise<Response> {
    // The body is read before the request enters the queue. So a slow upload does not delay other requests.
    const completeRequest = request.body ? new Request(request, { body: await request.arrayBuffer() }) : request;
    const response = lastResponse.then(() => app.fetch(completeRequest, { peerAddress }));
    lastResponse = response.catch(() => {});
    return response;
  }

  /** Handles a request, and corrects two differences between the package and a hosted project. */
  async function answer(request: Request, peerAddress: string) {
    const { pathname } = new URL(request.url);
    const isFileList = pathname.startsWith('/storage/v1/object/list/');
    if (pathname !== '/auth/v1/verify' && !isFileList) return handleInTurn(request, peerAddress);

    const body = await request
      .clone()
      .json()
      .catch(() => null);
    if (!body) return handleInTurn(request, peerAddress);
    if (body.type === 'email') body.type = 'magiclink'; // The package does not know the type "email".
    const response = await handleInTurn(new Request(request, { body: JSON.stringify(body) }), peerAddress);
    if (!isFileList || !body.prefix || !response.ok) return response;
    // The package returns each name with its folder. A hosted project returns it without.
    const files: { name: string }[] = await response.json();
    return Response.json(files.map((file) => ({ ...file, name: file.name.slice(body.prefix.length + 1) })));
  }

  return { answer, database: connection.driver, close: () => connection.close() };
}
