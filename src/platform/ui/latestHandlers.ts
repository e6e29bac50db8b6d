/**
 * Returns the newest handlers whenever they are needed. For listeners that are attached only once, while their owner
 * passes new handlers with every render.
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
