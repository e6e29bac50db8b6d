import { createEmitter, runSafely, type Sub } from './emitter';

export { createEmitter, createListeners, runSafely, type Sub } from './emitter';

/** Events that concern the whole app. */
export const events = createEmitter();

type BackHandler = { handle: () => boolean };

let backHandlers: BackHandler[] = [];

/** The phone's back key. The newest handler is asked first. It returns true if it has handled the press. */
export const back = {
  on(handle: () => boolean): Sub {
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
