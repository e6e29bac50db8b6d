/*
 * Tests that `keepIn` stores drawn pictures in a folder, and still returns a picture if storing
 * fails.
 */
import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { keepIn } from './kept.ts';

const folder = mkdtempSync(join(tmpdir(), 'kept-'));
afterAll(() => rmSync(folder, { recursive: true }));

// The later test adds a file to the shared folder, so this one must count first.
test('a picture is drawn once for all runs, and drawn again if the first attempt failed', async () => {
  const draw = jest.fn(async () => Buffer.from('picture'));
  await expect(keepIn(folder, 'shirt 440', () => Promise.reject(new Error('no light')))).rejects.toThrow('no light');
  for (const name of ['shirt 440', 'shirt 440', '../shirt']) {
    expect(await keepIn(folder, name, draw)).toEqual(Buffer.from('picture'));
  }
  // Three calls use two names, so one is answered without drawing.
  expect(draw).toHaveBeenCalledTimes(2);
  expect(readdirSync(folder)).toHaveLength(2);
});

test('a picture is also drawn if the folder cannot be written to', async () => {
  const file = join(folder, 'file');
  writeFileSync(file, '');
  // A path below a plain file cannot be written, whatever the user's permissions.
  expect(await keepIn(file, 'shirt', async () => Buffer.from('drawn'))).toEqual(Buffer.from('drawn'));
});
