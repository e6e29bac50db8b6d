import { uuid4 } from '@/platform/crypto';
import { stage } from '@/platform/stage';

export type ReplaySettings = { reportUrl: string; appId: string; isHybridMode: boolean; isInternalPolicy: boolean };

const session = uuid4();
let isRunning = false;

const seen = (op: string, ...args: unknown[]): void => {
  if (isRunning) stage.record('replay', op, args);
};

/** Session replay. Ignores everything before `start` is called. */
export const replay = {
  start(settings: ReplaySettings): void {
    isRunning = true;
    seen('start', settings);
  },
  event: (id: string, params: Record<string, unknown>): void => seen('event', id, params),
  startScreen: (name: string): void => seen('startScreen', name),
  endScreen: (): void => seen('endScreen'),
  /**
   * Adds a web view's content to the replay, which would not include it otherwise. Call the returned function to stop.
   */
  view(_ref: unknown): () => void {
    seen('view');
    return () => seen('endView');
  },
  /** Resolves to an empty string if no session is being recorded. */
  sessionId: (): Promise<string> => stage.answer('replay', 'sessionId', [], stage.isOn && isRunning ? session : ''),
};
