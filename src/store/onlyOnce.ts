/** For what must not happen twice: whoever asks again while it is under way gets the same outcome. */
export function onlyOnce<Values extends unknown[], Result>(run: (...values: Values) => Promise<Result>) {
  let running: Promise<Result> | undefined;
  return (...values: Values): Promise<Result> => {
    running ??= run(...values).finally(() => {
      running = undefined;
    });
    return running;
  };
}
