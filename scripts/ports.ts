import { connect } from 'node:net';

const settings = { BACKEND_PORT: 4010, APP_PORT: 8081 };

/** The port of that setting. When somebody listens there already, one line says what to do, and the script ends. */
export async function freePort(setting: keyof typeof settings): Promise<number> {
  const port = Number(process.env[setting] ?? settings[setting]);
  const taken = await new Promise<boolean>((resolve) => {
    const socket = connect({ host: 'localhost', port });
    socket.once('connect', () => resolve(true)).once('error', () => resolve(false));
    socket.once('connect', () => socket.destroy());
  });
  if (!taken) return port;
  console.error(`Port ${port} is taken. Free it, or choose another one with ${setting}=${port + 1}.`);
  process.exit(1);
}
