import type { DialogButton } from './dialogQueue';

export type AlertButton = DialogButton;
export type ActionSheet = { title: string; options: string[]; cancelButtonIndex: number };
export type ShareContent = { title?: string } & ({ url: string; message?: string } | { message: string });
/** `subject` is the subject of an e-mail, `dialogTitle` the title of Android's share dialog. */
export type ShareOptions = { subject?: string; dialogTitle?: string };
export type ShareResult = { action: 'sharedAction' | 'dismissedAction'; activityType?: string };
