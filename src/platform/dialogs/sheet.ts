import type { ActionSheet } from './core';
import { waiting } from './waiting';

/** Android has no sheet of its own. */
export const showSheet = ({ title, options }: ActionSheet): Promise<number> =>
  new Promise((choose) => {
    waiting.open({ title, buttons: options.map((text, at) => ({ text, onPress: () => choose(at) })) });
  });
