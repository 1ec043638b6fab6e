// Measures the size of the built app.
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

/** Returns the compressed size of the scripts that the first page loads. */
function getInitialCodeKb(folder) {
  const html = readFileSync(join(folder, 'index.html'), 'utf8');
  const initialScripts = [...html.matchAll(/<script src="([^"]+)"/g)].map(([, path]) =>
    readFileSync(join(folder, path)),
  );
  return initialScripts.reduce((sum, script) => sum + gzipSync(script).length, 0) / 1000;
}

/** Returns the compressed size of a script that is loaded after the first screen. */
function getLazyCodeKb(folder, moduleName) {
  const scriptsFolder = join(folder, '_expo/static/js/web');
  const scriptFile = readdirSync(scriptsFolder).find(
    (name) => name.startsWith(`${moduleName}-`) && name.endsWith('.js'),
  );
  return gzipSync(readFileSync(join(scriptsFolder, scriptFile))).length / 1000;
}

/** Files that users do not need: demo screens, their sample data and sounds, and icons that no screen shows. */
const DEVELOPMENT_FILE_PATTERN = /\/(stories|design-catalogue|demos|legacy|dev-music|equipment\/icons)\/|\/mockCast\./;

/** Returns the total size of the development files in a build. The source maps list the files inside the bundles. */
function getDevelopmentFilesKb(folder) {
  const buildFiles = readdirSync(folder, { recursive: true });
  const sourceMaps = buildFiles.filter((name) => name.endsWith('.map'));
  const bundledModules = sourceMaps.flatMap((name) => {
    const { sources, sourcesContent } = JSON.parse(readFileSync(join(folder, name), 'utf8'));
    return sources.map((source, index) => ({ name: source, size: sourcesContent[index]?.length ?? 0 }));
  });
  const assets = buildFiles.map((name) => ({ name: `/${name}`, size: statSync(join(folder, name)).size }));
  const developmentFiles = [...bundledModules, ...assets].filter(({ name }) => DEVELOPMENT_FILE_PATTERN.test(name));
  return developmentFiles.reduce((totalSize, { size }) => totalSize + size, 0) / 1000;
}

function getAndroidBundleMb(folder) {
  const { bundle } = JSON.parse(readFileSync(join(folder, 'metadata.json'), 'utf8')).fileMetadata.android;
  return statSync(join(folder, bundle)).size / 1e6;
}

export const sizeBenchmarks = [
  {
    name: 'JavaScript of the first page, compressed',
    unit: 'kB',
    measure: ({ app, emptyApp }) => ({
      value: getInitialCodeKb(app.folder),
      emptyAppValue: getInitialCodeKb(emptyApp.folder),
      max: 750,
    }),
  },
  {
    name: 'JavaScript that is loaded after the first screen, compressed',
    unit: 'kB',
    measure: ({ app }) => ({ value: getLazyCodeKb(app.folder, 'laterScreens'), max: 500 }),
  },
  {
    name: 'JavaScript of the tester tools, compressed',
    unit: 'kB',
    measure: ({ app }) => ({ value: getLazyCodeKb(app.folder, 'toolScreens'), max: 30 }),
  },
  {
    name: 'Demo screens and sample data in a build for users',
    unit: 'kB',
    measure: ({ app }) => ({ value: getDevelopmentFilesKb(app.folder), max: 0 }),
  },
  {
    name: 'Android bundle',
    unit: 'MB',
    measure: ({ app, emptyApp }) => ({
      value: getAndroidBundleMb(app.folder),
      emptyAppValue: getAndroidBundleMb(emptyApp.folder),
      max: 7,
    }),
  },
];
