/** What leads to a screen that is still missing is for developers only. Goes with the last such screen. */
export const showsUnfinished = __DEV__ || process.env.EXPO_PUBLIC_STAGE === '1';
