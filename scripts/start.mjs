// npm start: the backend with its sample data, and the app in the browser. `npm start -- --fresh` begins with new data.
import { localBackend, writeSettings } from './settings.mjs';
import { BACKEND, installPackages, portProblem, startServer, stop } from './tools.mjs';

const APP_PORT = 8081;
const BACKEND_PORT = 54321;
const APP = `http://localhost:${APP_PORT}`;

installPackages();
for (const port of [APP_PORT, BACKEND_PORT]) {
  const problem = await portProblem(port);
  // Hyper-V takes ports at random.
  if (problem === 'EACCES') stop(`Windows reserves port ${port}. "net stop winnat" and "net start winnat" free it.`);
  if (problem) stop(`Port ${port} is taken. Perhaps the app is running already in another window?`);
}
writeSettings(localBackend(BACKEND_PORT));

console.log('Starting...');
let isReady = false;
await Promise.all([
  startServer('The backend', process.execPath, [...BACKEND, '--live', ...process.argv.slice(2)], {
    sign: 'Backend ready',
    onLine: (line) => isReady && console.log(line),
  }),
  startServer('The app', 'expo', ['start', '--port', String(APP_PORT)], {
    sign: 'Waiting on',
    env: { BROWSER: 'none' },
    onLine: (line) => isReady && console.log(line),
  }),
]);
await prepareFirstPage();
isReady = true;

console.log(`
The app:  ${APP}
Sign in:  ola@melvora.test, who is in the middle of a plan, or any new address.
          Mails stay here: each sign-in code appears below.
`);

/** The bundler works on demand; so the first visitor does not wait for it. */
async function prepareFirstPage() {
  const page = await fetch(APP).then((reply) => reply.text());
  const [, script] = /<script src="([^"]+)"/.exec(page) ?? [];
  if (script) await fetch(new URL(script.replaceAll('&amp;', '&'), APP)).then((reply) => reply.text());
}
