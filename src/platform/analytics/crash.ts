import { uuid4 } from '@/platform/crypto';
import type { ScreenEvent } from '@/platform/navigation';
import { stage } from '@/platform/stage';

export type CrashSettings = {
  crashReporting: boolean;
  networkRequests: boolean;
  networkErrors: boolean;
  requestBodies: boolean;
  logging: boolean;
};

const simulatedSessionId = uuid4();

export const crash = {
  start: (token: string, settings: CrashSettings): void => stage.record('crash', 'start', [{ token, ...settings }]),
  setAppVersion: (version: string): void => stage.record('crash', 'setAppVersion', [version]),
  record: (error: unknown): void => stage.record('crash', 'record', [error]),
  onDidAppear: ({ componentId, componentName }: ScreenEvent): void =>
    stage.record('crash', 'onDidAppear', [{ componentId, componentName }]),
  /** Resolves to the id of the current session in the crash reports, or to an empty string if nothing is recorded. */
  sessionId: (): Promise<string> => stage.answer('crash', 'sessionId', [], stage.isOn ? simulatedSessionId : ''),
};
