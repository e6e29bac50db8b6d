import { type ChildProcess, type SpawnOptions, spawn } from 'node:child_process';
import { join } from 'node:path';

export const projectFolder = join(import.meta.dirname, '..');

/**
 * Starts a tool from the project's own packages. Does not use npx, because the tool would keep running after npx is
 * ended.
 */
export function startTool(
  name: 'biome' | 'expo' | 'jest' | 'playwright' | 'tsc',
  args: string[],
  { stdio = 'inherit', env }: Pick<SpawnOptions, 'stdio'> & { env?: Record<string, string> } = {},
): ChildProcess {
  return spawn(process.execPath, [join(projectFolder, 'node_modules/.bin', name), ...args], {
    cwd: projectFolder,
    stdio,
    // Keeps Expo from downloading anything, and from announcing itself in the local network.
    env: { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_UNSTABLE_HEADLESS: '1', ...env },
  });
}

/** Resolves to true if the tool ends without an error. */
export const exitsWithoutError = (child: ChildProcess): Promise<boolean> =>
  new Promise((resolve, reject) => child.once('error', reject).once('close', (code) => resolve(code === 0)));
