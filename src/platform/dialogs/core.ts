import type { DialogButton } from './dialogQueue';

export type AlertButton = DialogButton;
export type ActionSheet = { title: string; options: string[]; cancelButtonIndex: number };
export type ShareContent = { title?: string } & ({ url: string; message?: string } | { message: string });
/** What the sheet says of itself: the subject of a mail, the title of Android's dialog. */
export type ShareOptions = { subject?: string; dialogTitle?: string };
export type ShareResult = { action: 'sharedAction' | 'dismissedAction'; activityType?: string };
