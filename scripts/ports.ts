import { connect } from 'node:net';

const defaultPorts = { BACKEND_PORT: 4010, APP_PORT: 8081 };

/**
 * Resolves to the port from this environment variable, or to its default. If the port is taken, prints what to do and
 * ends the process.
 */
export async function requireFreePort(setting: keyof typeof defaultPorts): Promise<number> {
  const port = Number(process.env[setting] ?? defaultPorts[setting]);
  const isTaken = await new Promise<boolean>((resolve) => {
    const socket = connect({ host: 'localhost', port });
    socket.once('connect', () => resolve(true)).once('error', () => resolve(false));
    socket.once('connect', () => socket.destroy());
  });
  if (!isTaken) return port;
  console.error(`Port ${port} is taken. Free it, or choose another one with ${setting}=${port + 1}.`);
  process.exit(1);
}
