// Adds to `app.json` what follows from the settings of a build: its name, and the links that open it.
const { existsSync } = require('node:fs');

const usualSettings = `${__dirname}/src/platform/settings.json`;

module.exports = ({ config }) => {
  const file = process.env.SETTINGS_FILE ?? usualSettings;
  // On a build server this comes before everything else.
  if (!existsSync(file)) require('./scripts/settings.mjs').writeSettings({}, file);
  const { APP_ENV, WEB_ORIGIN } = require(file);

  const host = new URL(WEB_ORIGIN).hostname;
  const links = ['/app', '/pobierz'].map((pathPrefix) => ({ scheme: 'https', host, pathPrefix }));
  return {
    ...config,
    name: APP_ENV === 'staging' ? `${config.name} [STAGING]` : config.name,
    android: {
      ...config.android,
      intentFilters: [{ action: 'VIEW', autoVerify: true, data: links, category: ['BROWSABLE', 'DEFAULT'] }],
    },
  };
};
