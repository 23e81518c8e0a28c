const { getDefaultConfig } = require('expo/metro-config');
const { spreadCommon } = require('./scripts/chunks');

const config = getDefaultConfig(__dirname);
const serialize = config.serializer.customSerializer;

config.serializer.customSerializer = async (...given) => {
  const bundle = await serialize(...given);
  if (bundle.artifacts) spreadCommon(bundle.artifacts);
  return bundle;
};

module.exports = config;
