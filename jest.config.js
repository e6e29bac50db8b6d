const preset = require('jest-expo/jest-preset');

const script = '\\.[jt]sx?$';
const [babel, options] = preset.transform[script];
const twin = '<rootDir>/src/platform/$1/index';

// Packages that come as ES modules only, so that Jest has to translate them.
const modules = ['react-redux', 'redux', 'redux-thunk', 'htmlparser2', 'dom[a-z]+', 'dom-serializer', 'entities'];
const [packages, ...otherPatterns] = preset.transformIgnorePatterns;

module.exports = {
  preset: 'jest-expo',
  testMatch: ['**/*.test.ts?(x)'],
  // A screen is compiled when it is first drawn, and that counts as time of the test: in a fresh clone on a busy machine
  // a big one takes half a minute.
  testTimeout: 120_000,
  // The app's own components are compiled for tests as they are for the bundles.
  transform: { [script]: [babel, { ...options, caller: { ...options.caller, supportsReactCompiler: true } }] },
  transformIgnorePatterns: [packages.replace('(?!(', `(?!(${modules.join('|')}|`), ...otherPatterns],
  moduleNameMapper: {
    '^@react-native-async-storage/async-storage$':
      '<rootDir>/node_modules/@react-native-async-storage/async-storage/jest/async-storage-mock.js',
    '^axios$': '<rootDir>/node_modules/axios/dist/node/axios.cjs',
    '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
    // Tests run on the browser side of the platform layer: it needs no phone.
    '^@/platform/(?!ui$)([^/]+)$': [`${twin}.web.ts`, `${twin}.web.tsx`, `${twin}.ts`, `${twin}.tsx`],
  },
};
