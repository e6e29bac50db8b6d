/** The distance from the top of the window to the open keyboard, and the keyboard's height. */
export type KeyboardPlace = { top: number; height: number };
