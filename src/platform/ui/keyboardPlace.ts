/** Where an open keyboard begins, from the top of the window, and how high it is. */
export type KeyboardPlace = { top: number; height: number };
