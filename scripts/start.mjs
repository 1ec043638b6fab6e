// npm start: runs the local backend with its sample data, and serves the app to the browser.
// `npm start -- --fresh` deletes the saved data and creates new sample data.
import { getLocalBackendSettings, writeSettings } from './settings.mjs';
import { BACKEND_ARGS, getPortError, installPackages, startServer, stop } from './tools.mjs';

const APP_PORT = 8081;
const BACKEND_PORT = 54321;
const APP_URL = `http://localhost:${APP_PORT}`;

installPackages();
for (const port of [APP_PORT, BACKEND_PORT]) {
  const portError = await getPortError(port);
  // On Windows, Hyper-V reserves random ports.
  if (portError === 'EACCES')
    stop(`Windows has reserved port ${port}. Run "net stop winnat", then "net start winnat".`);
  if (portError) stop(`Port ${port} is already in use. Is the app already running in another terminal?`);
}
writeSettings(getLocalBackendSettings(BACKEND_PORT));

console.log('Starting...');
let isReady = false;
await Promise.all([
  startServer('The backend', process.execPath, [...BACKEND_ARGS, '--live', ...process.argv.slice(2)], {
    readyText: 'Backend ready',
    onLine: (line) => isReady && console.log(line),
  }),
  startServer('The app', 'expo', ['start', '--port', String(APP_PORT)], {
    readyText: 'Waiting on',
    env: { BROWSER: 'none' },
    onLine: (line) => isReady && console.log(line),
  }),
]);
await buildFirstPage();
isReady = true;

console.log(`
The app:  ${APP_URL}
Sign in:  as ola@melvora.test, who is in the middle of a plan, or with any new email address.
          No email is sent: the sign-in code is printed below.
`);

/** Requests the page and its script once, so that Metro has already built them when the user opens the app. */
async function buildFirstPage() {
  const pageHtml = await fetch(APP_URL).then((response) => response.text());
  const [, scriptUrl] = /<script src="([^"]+)"/.exec(pageHtml) ?? [];
  if (scriptUrl) await fetch(new URL(scriptUrl.replaceAll('&amp;', '&'), APP_URL)).then((response) => response.text());
}
