import type { DialogButton } from './waiting';

export type AlertButton = DialogButton;
export type ActionSheet = { title: string; options: string[]; cancelButtonIndex: number };
export type ShareContent = { url: string } | { message: string };
export type ShareResult = { action: 'sharedAction' | 'dismissedAction'; activityType?: string };
