import * as Clipboard from 'expo-clipboard';
import { Alert, Platform, Share } from 'react-native';
import type { AlertButton, ShareContent, ShareOptions, ShareResult } from './core';

export { showActionSheet as actionSheet } from './actionSheet';
export type { AlertButton, ShareContent, ShareOptions, ShareResult } from './core';

export function alert(title: string, message?: string, buttons?: AlertButton[]): void {
  Alert.alert(title, message, buttons);
}

export async function share(content: ShareContent, options?: ShareOptions): Promise<ShareResult> {
  // Android can share only text, so the URL becomes part of the message.
  const shared =
    'url' in content && Platform.OS !== 'ios'
      ? { title: content.title, message: [content.message, content.url].filter(Boolean).join('\n') }
      : content;
  const { action, activityType } = await Share.share(shared, options);
  return { action: action === 'sharedAction' ? action : 'dismissedAction', activityType: activityType ?? undefined };
}

export const clipboard = { set: (text: string): Promise<boolean> => Clipboard.setStringAsync(text) };
