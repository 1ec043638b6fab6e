// npm run generate-types: creates a database from the migrations, and writes the types of its tables, views and stored
// procedures to src/data/database.types.ts.
import { exec } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { promisify } from 'node:util';
import { installPackages, resolveFromRoot, step } from './tools.mjs';

const TYPES_FILE = resolveFromRoot('src/data/database.types.ts');

installPackages();
await import('./typescript.mjs'); // Lets Node import the TypeScript file below.
const { startBackend } = await import('../server/backend.ts');
const { PGLiteSocketServer } = await import('@electric-sql/pglite-socket');

const { database, close } = await startBackend();
const databaseServer = new PGLiteSocketServer({ db: database, port: 0 });
await databaseServer.start();
const databaseUrl = `postgresql://postgres@${databaseServer.getServerConn()}/postgres?sslmode=disable`;
const { stdout } = await promisify(exec)(`npx --yes supabase@3 gen types --schema public --remote="${databaseUrl}"`);
await databaseServer.stop();
await close();

writeFileSync(TYPES_FILE, `// Generated from the migrations by \`npm run generate-types\`.\n${stdout}`);
await step('Update src/data/database.types.ts', ['biome', 'format', '--write', TYPES_FILE]);
