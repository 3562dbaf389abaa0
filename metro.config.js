const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Crash reports, failures and logs name the classes they speak of.
config.transformer.minifierConfig.keep_classnames = true;

// Code runs when it is first used: what no screen has asked for yet costs nothing at the start.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (...of) => {
  const options = await getTransformOptions(...of);
  return { ...options, transform: { ...options.transform, inlineRequires: true } };
};

// Settings are written into the code, so code that was built with others can't be used again.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

module.exports = config;
