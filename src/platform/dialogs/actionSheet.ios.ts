import { ActionSheetIOS } from 'react-native';
import type { ActionSheet } from './core';

export const showActionSheet = ({ title, options, cancelButtonIndex }: ActionSheet): Promise<number> =>
  new Promise((choose) => {
    ActionSheetIOS.showActionSheetWithOptions({ title, options, cancelButtonIndex }, choose);
  });
