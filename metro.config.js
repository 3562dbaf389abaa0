const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Crash reports, failures and logs name the classes they speak of.
config.transformer.minifierConfig.keep_classnames = true;

module.exports = config;
