module.exports = (api) => {
  api.cache(true);
  return {
    // Let the build fail if the React Compiler can't compile a component. By default it would leave it out in silence,
    // and the component would be drawn again with every change.
    presets: [['babel-preset-expo', { 'react-compiler': { panicThreshold: 'all_errors' } }]],
  };
};
