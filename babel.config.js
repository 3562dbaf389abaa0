module.exports = (api) => {
  api.cache(true);
  return {
    presets: ['babel-preset-expo'],
    // Of the components' library only what is used becomes part of the app, instead of all of it at each start.
    plugins: ['react-native-paper/babel'],
  };
};
