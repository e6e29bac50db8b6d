import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { startBackEnd } from '../backend/server.ts';
import { printAddresses } from './editions.ts';
import { requireFreePort } from './ports.ts';
import { projectFolder } from './tools.ts';

const app = join(projectFolder, 'dist');
if (!existsSync(join(app, 'index.html'))) {
  console.error('There is no built app yet. Run npm run build first.');
  process.exit(1);
}
const { origin } = await startBackEnd({ port: await requireFreePort('BACKEND_PORT'), app });
printAddresses(origin);
