import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { findImportFaults } from './imports.ts';

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'imports-'));
  mkdirSync(join(folder, 'src'));
});
afterEach(() => rmSync(folder, { recursive: true }));

function findFaults(files: Record<string, string>): string[] {
  for (const [name, text] of Object.entries(files)) {
    mkdirSync(dirname(join(folder, name)), { recursive: true });
    writeFileSync(join(folder, name), text);
  }
  return findImportFaults(folder);
}

test.each([
  [
    'a higher layer',
    'src/core/a.ts',
    `import { dispatch } from '@/store/b';`,
    'core may import only from core, i18n, env,',
  ],
  [
    'a higher layer by a relative path',
    'src/env/a.ts',
    `export * from '../core';`,
    'env may import only from env, platform',
  ],
  ['a type from a higher layer', 'src/ui/a.ts', `import type { A } from '@/features/bag';`, 'ui may import only from'],
  [
    'a type from a higher layer, written in place',
    'src/ui/a.ts',
    `let a: typeof import('@/app/b');`,
    'ui may import only from',
  ],
  [
    'a folder in the same layer',
    'src/design/a.tsx',
    `import '@/framework/b';`,
    'design may import only from design, store',
  ],
  [
    'a folder in the same layer, the other way round',
    'src/framework/a.tsx',
    `import '@/design/b';`,
    'framework may import only from framework, store',
  ],
  [
    'a higher layer of its feature',
    'src/features/product-page/model/a.ts',
    `import type { B } from '../page/b';`,
    'model may import only from model. ',
  ],
  [
    'a screen above the layers of its feature',
    'src/features/product-page/parts/a.ts',
    `import { B } from '../ProductPage';`,
    'parts may import only from parts, page, ',
  ],
  ['a part of another feature', 'src/features/bag/a.ts', `import '../orders/model/b';`, `import '@/features/orders'`],
  ['React Native', 'src/ui/a.tsx', `import { View } from 'react-native';`, 'only src/platform'],
  ['an Expo package in a function', 'src/app/a.js', `const load = () => require('expo-camera');`, 'only src/platform'],
  [
    'a package that is loaded on demand',
    'src/core/a.ts',
    'const load = () => import(`@stripe/pay/now`);',
    'only src/platform',
  ],
  ['a Node module', 'src/core/a.ts', `import fs = require('node:fs');`, 'only src/platform'],
  ['a package other than expo in the entry file', 'index.ts', `import 'react-native';`, 'only src/platform'],
  [
    'a higher layer of the back end',
    'backend/http/a.ts',
    `import type { Shop } from '../shop';`,
    'http may import only from',
  ],
  ['the local back end', 'src/platform/a.ts', `import '../../backend/server';`, 'from src only'],
])('reports a forbidden import: %s', (_, file, line, reason) => {
  const name = /['`](.+)['`]/.exec(line)?.[1];
  const faults = findFaults({ [file]: `// a remark\n${line}\n` });
  expect(faults).toEqual([expect.stringContaining(reason)]);
  expect(faults[0]).toContain(`${file}:2 imports '${name}': `);
});

test('accepts all allowed imports', () => {
  const faults = findFaults({
    'index.ts': `import { registerRootComponent } from 'expo'; import '@/app/start';`,
    'src/app/start.ts': `const screens = { Bag: () => require('@/features/bag/Screen') as typeof import('@/features/bag/Screen') };`,
    'src/app/testing.tsx': `import 'react-native'; import '../../backend/server';`,
    'src/core/flags.test.ts': `import 'node:fs'; import '@/app/start';`,
    'src/features/bag/index.ts': `export { Screen } from './Screen';`,
    'src/features/bag/Screen.tsx': `
      // import '@/app/start';
      const text = "require('react-native')";
      import { useState } from 'react';
      import get from 'lodash/get';
      import { orders } from '@/features/orders';
      import type { Entry } from '@/records/cart';
      import app from '../../../app.json';
      const picture = require('../../../assets/bag.png');
      export const Screen = () => <>import '@/app/start'</>;`,
    'src/features/orders/index.ts': `const first = <T>(list: T[]) => <T>list[0];`,
    'src/platform/ui/index.ts': `export * from 'react-native';`,
  });
  expect(faults).toEqual([]);
});

test('reports values that a component renders but never updates', () => {
  const faults = findFaults({
    'src/ui/a.tsx': `import { tr, useTr } from '@/i18n';
      const title = () => tr.string('a');
      export const Live = () => { const tr = useTr(); return <b onClick={() => tr.string('a')}>{tr.string('a')}</b>; };
      export const Later = () => <b onClick={() => tr.string('a')} />;
      export const Stale = () => <b>{tr.string('a')}</b>;
      export function useStale() { return tr.string('a'); }
      export const StaleTitle = () => <b>{title()}</b>;`,
    'src/core/runtime.ts': 'export const runtime = {};',
    'src/core/flags.ts': `import { runtime } from './runtime';
      const flag = (name) => () => runtime.getState()[name];
      export const canPickUp = flag('pickup');`,
    'src/store/index.ts': `export { getState } from './state';`,
    'src/store/state.ts': `import { runtime } from '@/core/runtime';
      export const getState = () => runtime.getState();`,
    'src/ui/b.tsx': `import { canPickUp } from '@/core/flags';
      import { getState, useAppSelector } from '@/store';
      const bagNow = () => getState().bag;
      export const Live = () => <b onClick={() => bagNow()}>{useAppSelector(canPickUp)}</b>;
      export const Stale = ({ sizes }) => <b>{canPickUp() && sizes.map(() => bagNow())}</b>;`,
  });
  const places = ['a.tsx:5', 'a.tsx:6', 'a.tsx:7', 'b.tsx:5', 'b.tsx:5'];
  expect(faults).toEqual(places.map((place) => expect.stringContaining(`src/ui/${place} draws`)));
});

test('reports an unknown folder, and a file that cannot be parsed', () => {
  const faults = findFaults({ 'src/utils/a.ts': '', 'src/core/a.ts': 'import {' });
  expect(faults).toEqual([
    expect.stringContaining('src/utils has no place'),
    expect.stringMatching(/^src\/core\/a\.ts cannot be read.*\(1:8\)/),
  ]);
});

describe('circular imports', () => {
  const cyclesOf = (files: Record<string, string>) =>
    findFaults(files).map((fault) => fault.split(' is a cycle of')[0]);

  test('are reported once each, whatever the kind of import', () => {
    const cycles = cyclesOf({
      'src/core/a.ts': `import { b } from './b';\nimport './d';`,
      'src/core/b.ts': `export * from '@/core/c';`,
      'src/core/c/index.tsx': `const a = () => require('../a');`,
      'src/core/d.js': `import('./a');\nimport './d';`,
      'src/core/outside.ts': `import './a';`,
    });
    expect(cycles.sort()).toEqual([
      'src/core/a.ts:1 → src/core/b.ts:1 → src/core/c/index.tsx:1 → src/core/a.ts:1',
      'src/core/a.ts:2 → src/core/d.js:1 → src/core/a.ts:2',
      'src/core/d.js:2 → src/core/d.js:2',
    ]);
  });

  test('are not formed by imports of types', () => {
    const cycles = cyclesOf({
      'src/core/a.ts': `import './b'; import './c'; import './d'; import './e';`,
      'src/core/b.ts': `import type { A } from './a';`,
      'src/core/c.ts': `import { type A, type B } from './a';`,
      'src/core/d.ts': `export type { A } from './a'; export { type B } from './a'; export type * from './a';`,
      'src/core/e.ts': `type A = typeof import('./a');`,
    });
    expect(cycles).toEqual([]);
  });

  test('are searched for separately in the bundles for phones and for browsers', () => {
    const cycles = cyclesOf({
      // Only the browser's versions of these files form a cycle.
      'src/platform/a/index.ts': '',
      'src/platform/a/index.web.ts': `import '../b';`,
      'src/platform/b.ts': '',
      'src/platform/b.web.ts': `import './a';`,
      // Each bundle has only one of these two imports, so there is no cycle.
      'src/platform/c.ts': `import './d';`,
      'src/platform/c.web.ts': '',
      'src/platform/d.ts': '',
      'src/platform/d.web.ts': `import './c';`,
      // Only the phone's versions of these files form a cycle.
      'src/platform/e.ts': `import './f';`,
      'src/platform/e.web.ts': '',
      'src/platform/f.ts': `import './e';`,
    });
    expect(cycles).toEqual([
      'src/platform/e.ts:1 → src/platform/f.ts:1 → src/platform/e.ts:1',
      'src/platform/a/index.web.ts:1 → src/platform/b.web.ts:1 → src/platform/a/index.web.ts:1',
    ]);
  });

  test('are reported between features, even if no files form a cycle', () => {
    const cycles = cyclesOf({
      'src/features/bag/index.ts': '',
      'src/features/bag/Screen.ts': `import '@/features/orders';`,
      'src/features/orders/index.ts': '',
      'src/features/orders/Screen.ts': `import type { Bag } from '@/features/bag';`,
    });
    expect(cycles).toEqual([
      'src/features/bag/Screen.ts:1 → src/features/orders/Screen.ts:1 → src/features/bag/Screen.ts:1',
    ]);
  });
});
