import { startTimer } from './clock.ts';
import { frame } from './modules.ts';
import { ignoreCall } from './signals.ts';

type Callback = (...places: number[]) => void;

const viewRectangle = [0, 100, frame.width, 60];
const measure = (told: Callback) => void startTimer(() => told(0, 0, frame.width, 60, 0, 100));

/**
 * React Native calls these functions to find out the position and size of a view. Here, all views have the same size.
 */
export const measuring = {
  measure: (_view: unknown, told: Callback) => measure(told),
  measureInWindow: (_view: unknown, told: Callback) => void startTimer(() => told(...viewRectangle)),
  measureLayout: (_view: unknown, _parent: unknown, _failed: Callback, told: Callback) => measure(told),
  getBoundingClientRect: () => viewRectangle,
  compareDocumentPosition: () => 0,
  hasPointerCapture: () => false,
  setNativeProps: ignoreCall,
};
