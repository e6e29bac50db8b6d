import { stage } from '@/platform/stage';

let simulatedLevel = 0.5;
stage.onReset(() => {
  simulatedLevel = 0.5;
});

export const brightness = {
  get: (): Promise<number> => stage.answer('brightness', 'get', [], simulatedLevel),
  set(level: number): void {
    stage.record('brightness', 'set', [level]);
    simulatedLevel = level;
  },
};
