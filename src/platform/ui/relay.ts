/**
 * Always calls the newest handler, through functions that never change: for listeners that are attached once while the
 * owner's handlers change with every drawing.
 */
export function createRelay<Handlers extends object>() {
  let newest: Partial<Handlers> = {};
  return {
    set(handlers: Partial<Handlers>) {
      newest = handlers;
    },
    get: () => newest,
  };
}
