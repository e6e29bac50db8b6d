const { readFileSync } = require('node:fs');
const { getDefaultConfig } = require('expo/metro-config');

// If a setting of a store build is missing, the app only says that it is not ready. So the build must not succeed. Builds
// without any of these settings are for tests.
if (process.env.NODE_ENV === 'production') {
  const settings = readFileSync(`${__dirname}/src/env/merakStore.ts`, 'utf8').match(/EXPO_PUBLIC_\w+/g);
  const missing = settings.filter((name) => !process.env[name]);
  if (missing.length > 0 && missing.length < settings.length)
    throw new Error(`Set these variables for the store build: ${missing.join(', ')}`);
}

const config = getDefaultConfig(__dirname);
const { getTransformOptions } = config.transformer;
// A module runs when it is first used, and not when a file imports it. The start needs only half of the modules.
config.transformer.getTransformOptions = async (...about) => {
  const options = await getTransformOptions(...about);
  return { ...options, transform: { ...options.transform, inlineRequires: true } };
};

module.exports = config;
