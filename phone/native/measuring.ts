import { startTimer } from './clock.ts';
import { frame } from './modules.ts';
import { ignoreCall } from './signals.ts';

type Told = (...places: number[]) => void;

const rectangle = [0, 100, frame.width, 60];
const measure = (told: Told) => void startTimer(() => told(0, 0, frame.width, 60, 0, 100));

/** The script asks these functions for the position and size of a view. All views have the same size here. */
export const measuring = {
  measure: (_view: unknown, told: Told) => measure(told),
  measureInWindow: (_view: unknown, told: Told) => void startTimer(() => told(...rectangle)),
  measureLayout: (_view: unknown, _parent: unknown, _failed: Told, told: Told) => measure(told),
  getBoundingClientRect: () => rectangle,
  compareDocumentPosition: () => 0,
  hasPointerCapture: () => false,
  setNativeProps: ignoreCall,
};
