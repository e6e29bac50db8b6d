import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { readOrCreateFile } from './pictureCache.ts';

const folder = mkdtempSync(join(tmpdir(), 'kept-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('a picture is drawn only once and then read from the folder, unless the first attempt failed', async () => {
  const draw = jest.fn(async () => Buffer.from('picture'));
  await expect(readOrCreateFile(folder, 'shirt 440', () => Promise.reject(new Error('no light')))).rejects.toThrow(
    'no light',
  );
  for (const name of ['shirt 440', 'shirt 440', '../shirt']) {
    expect(await readOrCreateFile(folder, name, draw)).toEqual(Buffer.from('picture'));
  }
  expect(draw).toHaveBeenCalledTimes(2);
  expect(readdirSync(folder)).toHaveLength(2);
});

test('a picture is also drawn if the folder cannot be written to', async () => {
  const file = join(folder, 'file');
  writeFileSync(file, '');
  expect(await readOrCreateFile(file, 'shirt', async () => Buffer.from('drawn'))).toEqual(Buffer.from('drawn'));
});
