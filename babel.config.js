// React Compiler silently skips components that it cannot compile. With this option, they fail the build and the reason
// is shown. 'use no memo' excludes a component.
module.exports = (api) => {
  api.cache(true);
  return { presets: [['babel-preset-expo', { 'react-compiler': { panicThreshold: 'all_errors' } }]] };
};
