const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Tests and measurements build with settings of their own, beside an app that runs with the usual ones.
const ownSettings = process.env.SETTINGS_FILE;
const settings = ownSettings ?? `${__dirname}/src/platform/settings.json`;

config.resolver.resolveRequest = (context, name, platform) => {
  if (ownSettings && name === './settings.json') return { type: 'sourceFile', filePath: ownSettings };
  // Only the makers' tools play these sounds.
  if (name.includes('/dev-music/') && require(settings).DEV_TOOLS !== '1') return { type: 'empty' };
  return context.resolveRequest(context, name, platform);
};

module.exports = config;
