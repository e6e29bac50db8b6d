export type Subscription = { remove(): void };

type Listener<T> = { handler: (payload: T) => void };

/** Listeners run in order of subscription. If one throws, the others still get the event. */
export function createListeners<T>() {
  let listeners: Listener<T>[] = [];
  return {
    add(handler: (payload: T) => void): Subscription {
      const listener = { handler };
      listeners = [...listeners, listener];
      return {
        remove: () => {
          listeners = listeners.filter((each) => each !== listener);
        },
      };
    },
    send(payload: T) {
      for (const listener of listeners) {
        // An earlier listener may have removed this one.
        if (listeners.includes(listener)) runSafely(() => listener.handler(payload));
      }
    },
  };
}

export function createEmitter() {
  const listenersByName = new Map<string, ReturnType<typeof createListeners<unknown>>>();
  return {
    on<T = unknown>(name: string, handler: (payload: T) => void): Subscription {
      const listeners = listenersByName.get(name) ?? createListeners<unknown>();
      listenersByName.set(name, listeners);
      return listeners.add(handler as (payload: unknown) => void);
    },
    emit(name: string, payload?: unknown) {
      listenersByName.get(name)?.send(payload);
    },
  };
}

/** Runs a function. Logs its error instead of throwing it, so that the caller can continue. */
export function runSafely<T>(run: () => T): T | undefined {
  try {
    return run();
  } catch (error) {
    console.error(error);
  }
}
