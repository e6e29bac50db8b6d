import { createEmitter, guarded, type Sub } from './emitter';

export { createEmitter, createListeners, guarded, type Sub } from './emitter';

/** The one emitter for what concerns the whole app. */
export const events = createEmitter();

type BackHandler = { handle: () => boolean };

let backHandlers: BackHandler[] = [];

/** The hardware back key. The last registered handler is asked first; true means that it has dealt with the press. */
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
  /** Whether anybody has dealt with the press. */
  press: (): boolean => backHandlers.some(({ handle }) => guarded(handle) === true),
};
