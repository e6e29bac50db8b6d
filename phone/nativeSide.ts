import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { transformSync } from '@babel/core';

const folder = join(import.meta.dirname, 'native');

const caller = { name: 'phone', platform: 'android' };
const presets = [['babel-preset-expo', { unstable_transformProfile: 'hermes-v0', enableBabelRuntime: false }]];

const compileFile = (file: string): string =>
  transformSync(readFileSync(join(folder, file), 'utf8'), {
    filename: join(folder, file),
    babelrc: false,
    configFile: false,
    presets,
    caller,
  })?.code ?? '';

function compileAllFiles(): string {
  const files = readdirSync(folder).map((file) => {
    const code = compileFile(file);
    return `${JSON.stringify(`./${file}`)}: function (exports, require) {\n${code}\n}`;
  });
  return `(function (files, loaded) {
    function load(name) {
      if (!loaded[name]) files[name]((loaded[name] = {}), load);
      return loaded[name];
    }
    load('./index.ts');
  })({${files.join(',\n')}}, {});`;
}

let script: string | undefined;

/** Returns the simulated native side of a phone as one script, for the JavaScript engine that `startEngine` starts. */
export function getNativeScript(): string {
  script ??= compileAllFiles();
  return script;
}
