// Installs the packages. One of them is Node 24, which runs all other scripts. This one is plain JavaScript, so that an
// older Node on the machine can run it.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

process.chdir(fileURLToPath(new URL('..', import.meta.url)));

const installed = 'node_modules/.installed';
const wanted = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex');

if (!existsSync(installed) || readFileSync(installed, 'utf8') !== wanted) {
  console.log('Installing packages ...');
  const { status } = spawnSync('npm ci --loglevel=error', { stdio: 'inherit', shell: true });
  if (status !== 0) process.exit(status ?? 1);
  writeFileSync(installed, wanted);
}
