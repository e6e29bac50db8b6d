import { uuid4 } from '@/platform/crypto';
import { stage } from '@/platform/stage';

export type ReplaySettings = { reportUrl: string; appId: string; isHybridMode: boolean; isInternalPolicy: boolean };

const simulatedSessionId = uuid4();
let isRunning = false;

const recordIfRunning = (op: string, ...args: unknown[]): void => {
  if (isRunning) stage.record('replay', op, args);
};

/** Session replay. Ignores everything before `start` is called. */
export const replay = {
  start(settings: ReplaySettings): void {
    isRunning = true;
    recordIfRunning('start', settings);
  },
  event: (id: string, params: Record<string, unknown>): void => recordIfRunning('event', id, params),
  startScreen: (name: string): void => recordIfRunning('startScreen', name),
  endScreen: (): void => recordIfRunning('endScreen'),
  /**
   * Adds the content of a web view to the replay. Without this call, the replay leaves it out. Call the returned
   * function to stop.
   */
  view(_ref: unknown): () => void {
    recordIfRunning('view');
    return () => recordIfRunning('endView');
  },
  /** Resolves to the id of the recorded session, or to an empty string if nothing is recorded. */
  sessionId: (): Promise<string> =>
    stage.answer('replay', 'sessionId', [], stage.isOn && isRunning ? simulatedSessionId : ''),
};
