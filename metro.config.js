const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
const { getTransformOptions } = config.transformer;
// On phones a module runs when something of it is first used, not when a file that names it is loaded: a start needs half
// of them. Packages made for the browser rely on what others have set up while loading.
config.transformer.getTransformOptions = async (entries, { platform, ...more }, readDependencies) => {
  const options = await getTransformOptions(entries, { platform, ...more }, readDependencies);
  return { ...options, transform: { ...options.transform, inlineRequires: platform !== 'web' } };
};

module.exports = config;
