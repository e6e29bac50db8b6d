import { startBackEnd } from '../backend/server.ts';
import { printAddresses } from './editions.ts';
import { requireFreePort } from './ports.ts';
import { exitsWithoutError, startTool } from './tools.ts';

const [backEndPort, appPort] = [await requireFreePort('BACKEND_PORT'), await requireFreePort('APP_PORT')];
const origin = `http://localhost:${appPort}`;

console.log('Starting. The first build takes half a minute ...');
await startBackEnd({ port: backEndPort });
// A phone without a cable reaches the back end and the app at the computer's address in the local network.
const address = process.env.EXPO_PUBLIC_BACKEND_HOST;
const app = startTool('expo', ['start', address ? '--lan' : '--localhost', '--port', String(appPort)], {
  env: {
    EXPO_PUBLIC_BACKEND_PORT: String(backEndPort),
    ...(address && { REACT_NATIVE_PACKAGER_HOSTNAME: address }),
  },
});
exitsWithoutError(app).then((hasSucceeded) => process.exit(hasSucceeded ? 0 : 1));
process.on('exit', () => app.kill());
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());

/** Requests the app's script at once. The first request builds the script, so the app opens quickly afterwards. */
async function loadFirstPage(): Promise<void> {
  const page = await fetch(origin).then((reply) => reply.text());
  for (const [, script] of page.matchAll(/<script[^>]+src="([^"]+)"/g)) {
    await fetch(new URL(script as string, origin)).then((reply) => reply.arrayBuffer());
  }
}

while (!(await fetch(origin).catch(() => undefined))) await new Promise((resolve) => setTimeout(resolve, 200));
await loadFirstPage();

printAddresses(origin);
