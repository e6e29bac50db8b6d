import { createEmitter, type Sub } from '@/platform/events';
import { stage } from '@/platform/stage';
import type { KeyboardPlace } from './keyboardPlace';

const emitter = createEmitter();
// Pages have no keyboard of their own to tell of. The stage gives one a height, which then opens with a focused input.
let keysHeight = 0;
let barHeight = 0;
let shownHeight = 0;
let focusedBar: string | undefined;
let isTyping = false;

const openHeight = () => (isTyping && keysHeight ? keysHeight + (focusedBar ? barHeight : 0) : 0);
const place = (): KeyboardPlace | undefined =>
  shownHeight ? { top: globalThis.innerHeight - shownHeight, height: shownHeight } : undefined;

function update() {
  emitter.emit('bar');
  const height = openHeight();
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

/** Told by the inputs of the kit; `bar` names the bar that lies on the keyboard meanwhile. */
export function inputFocused(bar?: string) {
  isTyping = true;
  focusedBar = bar;
  update();
}

export function inputLeft() {
  isTyping = false;
  focusedBar = undefined;
  // From one input to the next the keyboard stays.
  queueMicrotask(update);
}

/** The bar that is to be drawn, and how high the keys below it are. */
export const openBar = (): string | undefined => (isTyping && keysHeight ? focusedBar : undefined);
export const heightOfKeys = (): number => keysHeight;
export const onBar = (handler: () => void): Sub => emitter.on('bar', handler);
export function barMeasured(height: number) {
  barHeight = height;
  update();
}

stage.listen<number>('keyboard', 'height', (height) => {
  keysHeight = height;
  update();
});
stage.onReset(() => stage.emit('keyboard', 'height', 0));
stage.offer('keyboard', 'A keyboard 300 high', () => stage.emit('keyboard', 'height', 300));
stage.offer('keyboard', 'No keyboard', () => stage.emit('keyboard', 'height', 0));
