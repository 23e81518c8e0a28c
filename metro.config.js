const { getDefaultConfig } = require('expo/metro-config');
const settings = require('./app.config');

const config = getDefaultConfig(__dirname);
const { getTransformOptions } = config.transformer;

// The settings of a build end up in its modules: those kept from one with others must not serve.
config.cacheVersion = JSON.stringify(settings);

/** A module runs when something of it is first used, not when another one names it. */
config.transformer.getTransformOptions = async (...given) => {
  const { transform, ...options } = await getTransformOptions(...given);
  return { ...options, transform: { ...transform, inlineRequires: true } };
};

module.exports = config;
