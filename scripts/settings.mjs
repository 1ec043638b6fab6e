// Writes the settings of one build. The app reads them from a file, since the bundler's cache would keep the first build's values.
import { writeFileSync } from 'node:fs';
import { fileURLToPath, pathToFileURL } from 'node:url';

const file = fileURLToPath(new URL('../src/platform/settings.json', import.meta.url));

/** Every setting with its value for this machine; an environment variable of the same name replaces it. */
const LOCAL = {
  APP_ENV: 'development', // development, staging or production
  DEV_TOOLS: '', // 1 or 0; by default on everywhere but in production
  BACKEND_URL: 'http://127.0.0.1:54321',
  BACKEND_PUBLIC_KEY: 'local-public-key',
  CHAT_URL: 'ws://127.0.0.1:54321/v1/ws',
  MEDIA_BASE: 'http://127.0.0.1:54321/cdn/', // the whole beginning of a film's address
  WEB_ORIGIN: 'https://melvora.example',
  CRASH_REPORTS_DSN: '',
  OPERATOR_NAME: 'Melvora Studio sp. z o.o.',
  OPERATOR_ADDRESS: 'ul. Przykładowa 1, 00-001 Warszawa',
  OPERATOR_REGISTRY: 'KRS 0000000000, NIP 0000000000, REGON 000000000',
  SUPPORT_EMAIL: 'pomoc@melvora.example',
};

export function writeSettings(overrides = {}) {
  const value = (name) => overrides[name] ?? process.env[name] ?? LOCAL[name];
  const settings = Object.fromEntries(Object.keys(LOCAL).map((name) => [name, value(name)]));
  settings.DEV_TOOLS ||= settings.APP_ENV === 'production' ? '0' : '1';
  settings.BUILD_TIME = overrides.BUILD_TIME ?? new Date().toISOString();
  writeFileSync(file, `${JSON.stringify(settings, null, 2)}\n`);
  return settings;
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) writeSettings();
