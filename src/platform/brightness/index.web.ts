import { stage } from '@/platform/stage';

let current = 0.5;
stage.onReset(() => {
  current = 0.5;
});

export const brightness = {
  get: (): Promise<number> => stage.answer('brightness', 'get', [], current),
  set(level: number): void {
    stage.record('brightness', 'set', [level]);
    current = level;
  },
};
