const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Keep the names of classes: crash reports, failures and logs contain them.
config.transformer.minifierConfig.keep_classnames = true;

// Run the code of a module only when it is first used, so that screens which nobody has opened
// cost nothing at the start.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (...of) => {
  const options = await getTransformOptions(...of);
  return { ...options, transform: { ...options.transform, inlineRequires: true } };
};

// Load the library for colours only when it is used.
const cor = `${__dirname}/packages/platform/cor.ts`;
config.resolver.resolveRequest = (context, name, platform) =>
  name === 'color' && context.originModulePath !== cor
    ? { type: 'sourceFile', filePath: cor }
    : context.resolveRequest(context, name, platform);

// Settings are written into the code. Code that was built with other settings must not be used again from the cache.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

module.exports = config;
