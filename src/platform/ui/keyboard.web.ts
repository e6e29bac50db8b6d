import { createEmitter, type Sub } from '@/platform/events';
import { stage } from '@/platform/stage';
import type { KeyboardPlace } from './keyboardPlace';

const emitter = createEmitter();
// Pages have no keyboard of their own to tell of. The stage gives one a height, which then opens with a focused input.
let keysHeight = 0;
let shownHeight = 0;
let isTyping = false;

const place = (): KeyboardPlace | undefined =>
  shownHeight ? { top: globalThis.innerHeight - shownHeight, height: shownHeight } : undefined;

function update() {
  const height = isTyping ? keysHeight : 0;
  if (height === shownHeight) return;
  shownHeight = height;
  emitter.emit('moved', place());
}

export const keyboard = {
  /** Tells where the keyboard opens; `undefined` when it closes. */
  follow: (moved: (place: KeyboardPlace | undefined) => void): Sub => emitter.on('moved', moved),
  dismiss: (): void => {
    if (isTyping) (document.activeElement as HTMLElement | null)?.blur();
  },
};

/** For what is pressed while somebody types: the browser would take the focus from the input. */
export const keepFocus: object = { onMouseDown: (event: Event) => event.preventDefault() };

/** Told by the inputs of the kit. */
export function inputFocused() {
  isTyping = true;
  update();
}

export function inputLeft() {
  isTyping = false;
  // From one input to the next the keyboard stays.
  queueMicrotask(update);
}

stage.listen<number>('keyboard', 'height', (height) => {
  keysHeight = height;
  update();
});
stage.onReset(() => stage.emit('keyboard', 'height', 0));
stage.offer('keyboard', 'A keyboard 300 high', () => stage.emit('keyboard', 'height', 300));
stage.offer('keyboard', 'No keyboard', () => stage.emit('keyboard', 'height', 0));
