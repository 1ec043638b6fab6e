import { join } from 'node:path';
import {
  CREATE_ROLES_SQL,
  createSchema,
  moveSampleDates,
  PARSER_BY_TYPE_ID,
  preserveErrorCodes,
  preventAutomaticGrants,
} from './database.ts';
import { createPhotoStorage } from './photoStorage.ts';
import { createTemporaryFolder } from './savedData.ts';

// `@supabase/lite` reads this variable when it is imported. So the import must come later, inside `startApi`.
process.env.EXPERIMENTAL_STORAGE = '1';

/** Returns null if the body is not JSON. The body can be read again later. */
const readJsonBody = (request: Request) =>
  request
    .clone()
    .json()
    .catch(() => null);

type ApiOptions = {
  url: string;
  /** Folder for the database and the photos. Without a folder, the data is lost when the process ends. */
  folder?: string;
  /** True when the database does not exist yet. */
  isNew: boolean;
  jwtSecret: string;
  sendMail: (mail: { to: string; subject: string; text?: string }) => void;
};

/**
 * Starts the database with its REST, auth and storage APIs. They respond like the APIs of a hosted Supabase project.
 */
export async function startApi({ url, folder, isNew, jwtSecret, sendMail }: ApiOptions) {
  const { App } = await import('@supabase/lite');
  const { createPgliteConnection } = await import('@supabase/lite/pglite');
  const connection = await createPgliteConnection({
    url: folder ? join(folder, 'database') : 'memory://',
    pgliteOptions: { parsers: PARSER_BY_TYPE_ID },
  });
  preserveErrorCodes(connection);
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
  // `@supabase/lite` does not find tables that are created after its first request, so they must be created now.
  if (isNew) await createSchema(connection, url);
  else await moveSampleDates(connection);

  let previousResponse: Promise<unknown> = Promise.resolve();

  /**
   * Handles one request at a time. All requests share one database connection. If two requests ran at the same time and
   * one of them failed, the changes of the other would also be undone.
   */
  async function handleOneAtATime(request: Request, peerAddress: string): Promise<Response> {
    // The body is read before the request enters the queue, so that a slow upload does not delay other requests.
    const completeRequest = request.body ? new Request(request, { body: await request.arrayBuffer() }) : request;
    const response = previousResponse.then(() => app.fetch(completeRequest, { peerAddress }));
    previousResponse = response.catch(() => {});
    return response;
  }

  /** `@supabase/lite` does not support sign-in codes of the type "email". */
  async function verifyCode(request: Request, peerAddress: string) {
    const body = await readJsonBody(request);
    if (body?.type !== 'email') return handleOneAtATime(request, peerAddress);
    const correctedBody = JSON.stringify({ ...body, type: 'magiclink' });
    return handleOneAtATime(new Request(request, { body: correctedBody }), peerAddress);
  }

  /** `@supabase/lite` returns each file name with its folder. A hosted project returns it without the folder. */
  async function listFiles(request: Request, peerAddress: string) {
    const body = await readJsonBody(request);
    const response = await handleOneAtATime(request, peerAddress);
    if (!body?.prefix || !response.ok) return response;
    const listedFiles: { name: string }[] = await response.json();
    return Response.json(listedFiles.map((file) => ({ ...file, name: file.name.slice(body.prefix.length + 1) })));
  }

  /** Handles a request, and corrects two differences between `@supabase/lite` and a hosted project. */
  async function handleApiRequest(request: Request, peerAddress: string) {
    const { pathname } = new URL(request.url);
    if (pathname === '/auth/v1/verify') return verifyCode(request, peerAddress);
    if (pathname.startsWith('/storage/v1/object/list/')) return listFiles(request, peerAddress);
    return handleOneAtATime(request, peerAddress);
  }

  return { answer: handleApiRequest, database: connection.driver, close: () => connection.close() };
}
