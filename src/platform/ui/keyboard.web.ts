import { createEmitter, type Subscription } from '@/platform/events';
import { stage } from '@/platform/stage';
import type { KeyboardPlace } from './keyboardPlace';

const emitter = createEmitter();
// Browsers on computers have no on-screen keyboard. The stage can set a height, and then a simulated keyboard of that
// height opens with each focused input.
let stagedHeight = 0;
let shownHeight = 0;
let isTyping = false;

const getKeyboardPlace = (): KeyboardPlace | undefined =>
  shownHeight ? { top: document.body.clientHeight - shownHeight, height: shownHeight } : undefined;

function updateKeyboard() {
  const height = isTyping ? stagedHeight : 0;
  if (height === shownHeight) return;
  shownHeight = height;
  emitter.emit('moved', getKeyboardPlace());
}

export const keyboard = {
  /** Calls `listener` with the place of the keyboard when it opens, and with `undefined` when it closes. */
  onMove: (listener: (place: KeyboardPlace | undefined) => void): Subscription => emitter.on('moved', listener),
  dismiss: (): void => {
    if (isTyping) (document.activeElement as HTMLElement | null)?.blur();
  },
};

/** Props for buttons that must not take the focus away from an input, as browsers would do. */
export const keepFocusProps: object = { onMouseDown: (event: Event) => event.preventDefault() };

/** `TextInput` calls this when it gets the focus. */
export function reportKeyboardOpened() {
  isTyping = true;
  updateKeyboard();
}

export function reportKeyboardClosed() {
  isTyping = false;
  // The keyboard stays open if the focus moves to another input.
  queueMicrotask(updateKeyboard);
}

stage.listen<number>('keyboard', 'height', (height) => {
  stagedHeight = height;
  updateKeyboard();
});
stage.onReset(() => stage.emit('keyboard', 'height', 0));
stage.addButton('keyboard', 'A keyboard 300 high', () => stage.emit('keyboard', 'height', 300));
stage.addButton('keyboard', 'No keyboard', () => stage.emit('keyboard', 'height', 0));
