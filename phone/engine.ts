import { spawn } from 'node:child_process';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import type { Signal } from './types.ts';

const engineFolders: Partial<Record<NodeJS.Platform, string>> = {
  linux: 'linux64-bin',
  darwin: 'osx-bin',
  win32: 'win64-bin',
};

const require = createRequire(import.meta.url);
const enginePath = join(
  dirname(require.resolve('hermes-engine-cli/package.json')),
  engineFolders[process.platform] ?? '',
  'hermes',
);

export type Engine = { evaluate(script: string): void; end(): void };

/**
 * Starts the JavaScript engine of phones on this computer. It reads scripts line by line. Some of the lines that it
 * prints are signals, which are passed to `receive`.
 */
export function startEngine(receive: (signal: Signal) => void): Engine {
  const engine = spawn(enginePath, ['-Xmicrotask-queue'], { stdio: ['pipe', 'pipe', 'inherit'] });
  let isRunning = true;
  const reportFault = (text: string) => receive({ kind: 'fault', text });
  const reportEnd = (text: string) => isRunning && receive({ kind: 'over', text });
  engine.on('error', ({ message }) => reportEnd(message));
  engine.on('exit', (code, signal) => reportEnd(`The engine has ended (${signal ?? code})`));
  // If the engine has ended, writing to it fails. The handlers above have already reported the end.
  engine.stdin.on('error', () => {});

  let rest = '';
  engine.stdout.setEncoding('utf8').on('data', (text: string) => {
    // Ignores everything that the engine prints after `end`. A late signal would change the phone's timer, which then
    // already belongs to the next engine.
    if (!isRunning) return;
    const lines = (rest + text).split('\n');
    rest = lines.pop() ?? '';
    for (const line of lines) {
      const start = line.indexOf('\u0001');
      if (start >= 0) receive(JSON.parse(line.slice(start + 1)));
      else if (/Error|Uncaught/.test(line)) reportFault(line.slice(0, 500));
    }
  });

  return {
    // The engine prints the value of each line, and `, 0` keeps that value short.
    evaluate: (script) => void engine.stdin.write(`(0, eval)(${JSON.stringify(script)}), 0\n`),
    end() {
      isRunning = false;
      engine.kill();
    },
  };
}
