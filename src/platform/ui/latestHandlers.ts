/**
 * Stores the newest handlers of a component. For listeners that are added only once, while each render creates new
 * handlers.
 */
export function createLatestHandlers<Handlers extends object>() {
  let newest: Partial<Handlers> = {};
  return {
    set(handlers: Partial<Handlers>) {
      newest = handlers;
    },
    get: () => newest,
  };
}
