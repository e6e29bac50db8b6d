import { later } from './clock.ts';
import { frame } from './modules.ts';
import { nothing } from './wire.ts';

type Told = (...places: number[]) => void;

const rectangle = [0, 100, frame.width, 60];
const measure = (told: Told) => void later(() => told(0, 0, frame.width, 60, 0, 100));

/** The script asks these functions for the position and size of a view. All views have the same size here. */
export const measuring = {
  measure: (_view: unknown, told: Told) => measure(told),
  measureInWindow: (_view: unknown, told: Told) => void later(() => told(...rectangle)),
  measureLayout: (_view: unknown, _parent: unknown, _failed: Told, told: Told) => measure(told),
  getBoundingClientRect: () => rectangle,
  compareDocumentPosition: () => 0,
  hasPointerCapture: () => false,
  setNativeProps: nothing,
};
