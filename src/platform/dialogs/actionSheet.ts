import type { ActionSheet } from './core';
import { dialogQueue } from './dialogQueue';

/** Android has no native action sheet, so a dialog replaces it. */
export const showActionSheet = ({ title, options }: ActionSheet): Promise<number> =>
  new Promise((choose) => {
    dialogQueue.open({ title, buttons: options.map((text, at) => ({ text, onPress: () => choose(at) })) });
  });
