const { getDefaultConfig } = require('expo/metro-config');
const settings = require('./app.config');

const config = getDefaultConfig(__dirname);
const { getTransformOptions } = config.transformer;

// Compiled modules contain the build's settings, so builds with other settings must not share a
// cache.
config.cacheVersion = JSON.stringify(settings);

/** Runs a module when something from it is first used, not when it is imported. */
config.transformer.getTransformOptions = async (...given) => {
  const { transform, ...options } = await getTransformOptions(...given);
  return { ...options, transform: { ...transform, inlineRequires: true } };
};

module.exports = config;
