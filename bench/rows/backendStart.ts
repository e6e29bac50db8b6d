import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { pathToFileURL } from 'node:url';
import { projectFolder } from '../../scripts/tools.ts';
import { measureInTurns, type Row } from '../row.ts';

/** Starts a server. Resolves to the milliseconds from the start of the process until the server listens. */
async function measureStart(script: string): Promise<number> {
  const startTime = performance.now();
  const server = spawn(process.execPath, ['--input-type=module', '--eval', `${script}; console.log('listening')`]);
  await once(server.stdout, 'data');
  const time = performance.now() - startTime;
  server.kill();
  return time;
}

const backEndScript = `const { startBackEnd } = await import('${pathToFileURL(projectFolder)}/backend/server.ts'); await startBackEnd()`;
const bareServerScript = `const { createServer } = await import('node:http'); await new Promise((done) => createServer().listen(0, done))`;

export default {
  title: 'Back end: start / a bare server',
  unit: 'ms',
  measure: () =>
    measureInTurns(
      5,
      () => measureStart(backEndScript),
      () => measureStart(bareServerScript),
    ),
} satisfies Row;
