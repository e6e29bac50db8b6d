import type { DialogButton } from './dialogQueue';

export type AlertButton = DialogButton;
export type ActionSheet = { title: string; options: string[]; cancelButtonIndex: number };
export type ShareContent = { title?: string } & ({ url: string; message?: string } | { message: string });
/** The subject of an e-mail, and the title of Android's share dialog. */
export type ShareOptions = { subject?: string; dialogTitle?: string };
export type ShareResult = { action: 'sharedAction' | 'dismissedAction'; activityType?: string };
