const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Tests and measurements build with settings of their own, beside an app that runs with the usual ones.
const settings = process.env.SETTINGS_FILE;
if (settings) {
  config.resolver.resolveRequest = (context, name, platform) =>
    name === './settings.json'
      ? { type: 'sourceFile', filePath: settings }
      : context.resolveRequest(context, name, platform);
}

module.exports = config;
