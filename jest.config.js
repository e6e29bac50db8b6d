const preset = require('jest-expo/jest-preset');

const script = '\\.[jt]sx?$';
const [babel, options] = preset.transform[script];
const twin = '<rootDir>/src/platform/$1/index';

module.exports = {
  preset: 'jest-expo',
  testMatch: ['**/*.test.ts?(x)'],
  // The app's own components are compiled for tests as they are for the bundles.
  transform: { [script]: [babel, { ...options, caller: { ...options.caller, supportsReactCompiler: true } }] },
  // Tests run on the browser side of the platform layer: it needs no phone.
  moduleNameMapper: {
    '^@/platform/(?!ui$)([^/]+)$': [`${twin}.web.ts`, `${twin}.web.tsx`, `${twin}.ts`, `${twin}.tsx`],
  },
};
