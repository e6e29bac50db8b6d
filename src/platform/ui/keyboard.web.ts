import { createEmitter, type Sub } from '@/platform/events';
import { stage } from '@/platform/stage';
import type { KeyboardChange, KeyboardEventName } from './keyboardEvents';

export type { KeyboardChange } from './keyboardEvents';

const emitter = createEmitter();
// Pages have no keyboard of their own to tell of. The stage gives one a height, which then opens with a focused input.
let fullHeight = 0;
let shownHeight = 0;
let focusedBar: string | undefined;
let isTyping = false;

function update() {
  const height = isTyping ? fullHeight : 0;
  if (height === shownHeight) return;
  shownHeight = height;
  const change: KeyboardChange = { endCoordinates: { height, screenY: globalThis.innerHeight - height } };
  const names: KeyboardEventName[] = height
    ? ['keyboardWillShow', 'keyboardDidShow']
    : ['keyboardWillHide', 'keyboardDidHide'];
  for (const name of names) emitter.emit(name, change);
}

export const keyboard = {
  on: (name: KeyboardEventName, handler: (event: KeyboardChange) => void): Sub => emitter.on(name, handler),
  dismiss: (): void => {
    if (isTyping) (document.activeElement as HTMLElement | null)?.blur();
  },
  /** 0 while it is closed. */
  height: (): number => shownHeight,
};

/** Told by the inputs of the kit; `bar` names the bar that lies on the keyboard meanwhile. */
export function inputFocused(bar?: string) {
  isTyping = true;
  focusedBar = bar;
  update();
  emitter.emit('bar');
}

export function inputLeft() {
  isTyping = false;
  focusedBar = undefined;
  // From one input to the next the keyboard stays.
  queueMicrotask(() => {
    update();
    emitter.emit('bar');
  });
}

export const openBar = (): string | undefined => (shownHeight ? focusedBar : undefined);
export const onBar = (handler: () => void): Sub => emitter.on('bar', handler);

stage.listen<number>('keyboard', 'height', (height) => {
  fullHeight = height;
  update();
  emitter.emit('bar');
});
stage.onReset(() => stage.emit('keyboard', 'height', 0));
stage.offer('keyboard', 'A keyboard 300 high', () => stage.emit('keyboard', 'height', 300));
stage.offer('keyboard', 'No keyboard', () => stage.emit('keyboard', 'height', 0));
