import { startTimer } from './clock.ts';
import { frame } from './modules.ts';
import { ignoreCall } from './signals.ts';

type Callback = (...places: number[]) => void;

const viewRectangle = [0, 100, frame.width, 60];
const measure = (callback: Callback) => void startTimer(() => callback(0, 0, frame.width, 60, 0, 100));

/**
 * React Native calls these functions to find out the position and size of a view. Here, all views have the same size.
 */
export const measuring = {
  measure: (_view: unknown, callback: Callback) => measure(callback),
  measureInWindow: (_view: unknown, callback: Callback) => void startTimer(() => callback(...viewRectangle)),
  measureLayout: (_view: unknown, _parent: unknown, _failed: Callback, callback: Callback) => measure(callback),
  getBoundingClientRect: () => viewRectangle,
  hasPointerCapture: () => false,
  setNativeProps: ignoreCall,
};
