const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Keep the names of classes: crash reports, failures and logs contain them.
config.transformer.minifierConfig.keep_classnames = true;

const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (...of) => {
  const [, { dev, platform }] = of;
  // Without the address, people's phones would look for the back-end on themselves.
  if (!dev && platform !== 'web' && !process.env.EXPO_PUBLIC_BACKEND) {
    throw new Error('A release for phones needs the address of its back-end: set EXPO_PUBLIC_BACKEND');
  }
  const options = await getTransformOptions(...of);
  // Run the code of a module only when it is first used, so that screens which nobody has opened
  // cost nothing at the start.
  return { ...options, transform: { ...options.transform, inlineRequires: true } };
};

// Load the library for colours only when it is used, and spread objects in one step.
const standIns = { color: 'cor', '@babel/runtime/helpers/objectSpread2': 'juntarCampos' };
config.resolver.resolveRequest = (context, name, platform) => {
  const filePath = `${__dirname}/packages/platform/${standIns[name]}.ts`;
  return standIns[name] && context.originModulePath !== filePath
    ? { type: 'sourceFile', filePath }
    : context.resolveRequest(context, name, platform);
};

// Settings are written into the code. Code that was built with other settings must not be used again from the cache.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

module.exports = config;
