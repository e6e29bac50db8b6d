import { reportError, sendSignal } from './signals.ts';

type Timer = { dueTime: number; run: () => void; every?: number };

// The engine's own `setTimeout` ignores the delay: it runs the function as soon as the current line of script has
// ended.
const runAfterLine = globalThis.setTimeout as (run: () => void) => unknown;
const start = Date.now();
const timers = new Map<number, Timer>();
let lastTimerId = 0;

export const now = () => Date.now() - start;

export function startTimer(run: () => void, delay = 0, every?: number): number {
  lastTimerId += 1;
  timers.set(lastTimerId, { dueTime: now() + Math.max(0, delay || 0), run, every });
  return lastTimerId;
}

export const stopTimer = (id: number) => void timers.delete(id);

function findNextTimer() {
  let next: [number, Timer] | undefined;
  for (const entry of timers) if (!next || entry[1].dueTime < next[1].dueTime) next = entry;
  return next;
}

/**
 * Runs the timers that are due. Then tells the controlling process how long the next timer must wait. Pauses after 50
 * milliseconds, so that the engine can read new lines.
 */
export function runTimers(end = now() + 50) {
  const [id, timer] = findNextTimer() ?? [];
  const time = timer ? timer.dueTime - now() : 1000;
  if (!id || !timer || time > 0 || now() > end) return sendSignal({ kind: 'rest', time: Math.max(0, time) });
  if (timer.every) timer.dueTime = now() + timer.every;
  else timers.delete(id);
  try {
    timer.run();
  } catch (error) {
    reportError('timer', error);
  }
  runAfterLine(() => runTimers(end));
}

type Run = (...values: unknown[]) => void;

Object.assign(globalThis, {
  setTimeout: (run: Run, delay?: number, ...values: unknown[]) => startTimer(() => run(...values), delay),
  setInterval: (run: Run, delay = 0, ...values: unknown[]) =>
    startTimer(() => run(...values), delay, Math.max(delay, 10)),
  clearTimeout: stopTimer,
  clearInterval: stopTimer,
  requestAnimationFrame: (run: Run) => startTimer(() => run(now()), 16),
  cancelAnimationFrame: stopTimer,
  setImmediate: undefined,
});

/** React schedules its work with these functions. */
export const scheduler = {
  unstable_ImmediatePriority: 1,
  unstable_UserBlockingPriority: 2,
  unstable_NormalPriority: 3,
  unstable_LowPriority: 4,
  unstable_IdlePriority: 5,
  unstable_scheduleCallback(_priority: number, work: (isLate: boolean) => unknown) {
    const task = { id: 0 };
    const runTask = () => {
      const more = work(false);
      if (typeof more === 'function') {
        work = more as typeof work;
        task.id = startTimer(runTask);
      }
    };
    task.id = startTimer(runTask);
    return task;
  },
  unstable_cancelCallback: ({ id }: { id: number }) => stopTimer(id),
  unstable_shouldYield: () => false,
  unstable_requestPaint: () => {},
  unstable_now: now,
  unstable_getCurrentPriorityLevel: () => 3,
};
