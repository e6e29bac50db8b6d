// A component that the compiler would silently skip fails the build and says why; 'use no memo' opts out.
module.exports = (api) => {
  api.cache(true);
  return { presets: [['babel-preset-expo', { 'react-compiler': { panicThreshold: 'all_errors' } }]] };
};
