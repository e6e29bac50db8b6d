const preset = require('jest-expo/jest-preset');

const script = '\\.[jt]sx?$';
const [babel, options] = preset.transform[script];
const twin = '<rootDir>/src/platform/$1/index';

// These packages contain only ES modules, so Jest has to translate them.
const modules = ['react-redux', 'redux', 'redux-thunk', 'htmlparser2', 'dom[a-z]+', 'dom-serializer', 'entities'];
const [packages, ...otherPatterns] = preset.transformIgnorePatterns;

module.exports = {
  preset: 'jest-expo',
  setupFiles: ['<rootDir>/jest.setup.js'],
  testMatch: ['**/*.test.ts?(x)'],
  // A screen is compiled when a test first draws it. In a fresh clone on a busy machine, a big one takes half a minute.
  testTimeout: 120_000,
  // React Compiler also compiles the app's components for tests.
  transform: { [script]: [babel, { ...options, caller: { ...options.caller, supportsReactCompiler: true } }] },
  transformIgnorePatterns: [packages.replace('(?!(', `(?!(${modules.join('|')}|`), ...otherPatterns],
  moduleNameMapper: {
    '^@react-native-async-storage/async-storage$':
      '<rootDir>/node_modules/@react-native-async-storage/async-storage/jest/async-storage-mock.js',
    '^axios$': '<rootDir>/node_modules/axios/dist/node/axios.cjs',
    '^lucide-react-native/icons/(.*)$': '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
    // Tests use the browser versions of the platform modules, because these need no phone.
    '^@/platform/(?!ui$)([^/]+)$': [`${twin}.web.ts`, `${twin}.web.tsx`, `${twin}.ts`, `${twin}.tsx`],
  },
};
