module.exports = (api) => {
  api.cache(true);
  return {
    // What the React Compiler can't compile ends the build, instead of being drawn again with every change.
    presets: [['babel-preset-expo', { 'react-compiler': { panicThreshold: 'all_errors' } }]],
  };
};
