import { createEmitter, runSafely, type Subscription } from './emitter';

export { createEmitter, createListeners, runSafely, type Subscription } from './emitter';

/** Events that any part of the app can send and listen to. */
export const events = createEmitter();

type BackHandler = { handle: () => boolean };

let backHandlers: BackHandler[] = [];

/**
 * The phone's back key. The newest handler is called first. If it returns true, it has handled the press, and older
 * handlers are not called.
 */
export const backKey = {
  on(handle: () => boolean): Subscription {
    const handler = { handle };
    backHandlers = [handler, ...backHandlers];
    return {
      remove: () => {
        backHandlers = backHandlers.filter((each) => each !== handler);
      },
    };
  },
  /** Returns true if a handler has handled the press. */
  press: (): boolean => backHandlers.some(({ handle }) => runSafely(handle) === true),
};
