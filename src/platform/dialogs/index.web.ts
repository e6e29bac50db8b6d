import { stage } from '@/platform/stage';
import type { ActionSheet, AlertButton, ShareContent, ShareOptions, ShareResult } from './core';
import { dialogQueue } from './dialogQueue';

export type { ActionSheet, AlertButton, ShareContent, ShareOptions, ShareResult } from './core';

/** Opens a dialog, unless a test has scripted which button is pressed. The script contains the text of that button. */
export function alert(title: string, message?: string, buttons: AlertButton[] = []): void {
  const visibleButtons = buttons.length ? buttons : [{ text: 'OK' }];
  const pressed = stage.answerSync<string | undefined>('dialogs', 'alert', [title, message, visibleButtons], undefined);
  const button = visibleButtons.find(({ text }) => text === pressed);
  if (button) button.onPress?.();
  else dialogQueue.open({ title, message, buttons: visibleButtons });
}

/** Resolves to the index of the chosen option. */
export const actionSheet = (sheet: ActionSheet): Promise<number> =>
  stage.ask({
    kind: 'dialogs',
    op: 'actionSheet',
    args: [sheet],
    title: sheet.title,
    choices: sheet.options.map((label, answer) => ({ label, answer })),
    fallback: sheet.cancelButtonIndex,
  });

export const share = (content: ShareContent, options?: ShareOptions): Promise<ShareResult> =>
  stage.ask<ShareResult>({
    kind: 'dialogs',
    op: 'share',
    args: options ? [content, options] : [content],
    title: 'Share',
    text: 'url' in content ? content.url : content.message,
    choices: [
      { label: 'Share', answer: { action: 'sharedAction' } },
      { label: 'Close', answer: { action: 'dismissedAction' } },
      { label: 'Fail', answer: new Error('Sharing failed') },
      { label: 'Be a browser that cannot', answer: new Error('Share is not supported in this browser') },
    ],
    fallback: { action: stage.isOn ? 'sharedAction' : 'dismissedAction' },
  });

export const clipboard = {
  async set(text: string): Promise<boolean> {
    const copied = await stage.answer<boolean | undefined>('dialogs', 'clipboard', [text], undefined);
    if (copied !== undefined) return copied;
    // False if the browser refuses to copy, for example because the page has no focus.
    return Boolean(
      await globalThis.navigator?.clipboard?.writeText(text).then(
        () => true,
        () => false,
      ),
    );
  },
};
