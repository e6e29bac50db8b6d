import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { mkdir, readFile, rename, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sharp from 'sharp';

const hashOf = (...parts: (string | Buffer)[]): string =>
  parts
    .reduce((hash, part) => hash.update(part), createHash('sha256'))
    .digest('hex')
    .slice(0, 32);

/** Returns the code that decides what pictures look like. After a change of this code, all pictures are drawn again. */
function readDrawingCode(backEnd: string): Buffer[] {
  const files = readdirSync(backEnd, { recursive: true, encoding: 'utf8' }).filter((file) =>
    /^(pictures|catalogue|random)\b.*\.ts$/.test(file),
  );
  return files.sort().map((file) => readFileSync(join(backEnd, file)));
}

/**
 * Returns the file that an earlier run has stored under this name. Otherwise creates the file, and stores it if the
 * folder can be used.
 */
export async function readOrCreateFile(folder: string, name: string, make: () => Promise<Buffer>): Promise<Buffer> {
  const file = join(folder, hashOf(name));
  const cachedContent = await readFile(file).catch(() => undefined);
  if (cachedContent) return cachedContent;
  const content = await make();
  // Another process can read the file at the same time. Renaming the finished file ensures that no process reads half
  // of it.
  const unfinished = `${file}-${process.pid}`;
  await mkdir(folder, { recursive: true, mode: 0o700 })
    .then(() => writeFile(unfinished, content))
    .then(() => rename(unfinished, file))
    .catch(() => {});
  return content;
}

// This path does not use `import.meta.dirname`, because it is undefined in Jest.
const backendFolder = join(process.cwd(), 'backend');
const cacheFolder =
  existsSync(backendFolder) &&
  join(tmpdir(), `vells-pictures-${hashOf(JSON.stringify(sharp.versions), ...readDrawingCode(backendFolder))}`);

const drawingsInProgress = new Map<string, Promise<Buffer>>();

/**
 * Draws a picture only if no earlier run with the same drawing code has done so. Concurrent requests for a picture
 * share one drawing.
 */
export function drawOnce(name: string, draw: () => Promise<Buffer>): Promise<Buffer> {
  const runningDrawing = drawingsInProgress.get(name);
  if (runningDrawing) return runningDrawing;
  const picture = (cacheFolder ? readOrCreateFile(cacheFolder, name, draw) : draw()).finally(() =>
    drawingsInProgress.delete(name),
  );
  drawingsInProgress.set(name, picture);
  return picture;
}
