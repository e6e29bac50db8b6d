import { rememberPerson } from '../person';

/**
 * For what must not happen twice: whoever asks again while it is under way gets the same outcome. What somebody has begun
 * who is gone by then is nobody else's.
 */
export function singleFlight<Values extends unknown[], Result>(run: (...values: Values) => Promise<Result>) {
  let running: { outcome: Promise<Result>; isSamePerson: () => boolean } | undefined;
  return (...values: Values): Promise<Result> => {
    if (running?.isSamePerson()) return running.outcome;
    const isSamePerson = rememberPerson();
    const outcome = run(...values).finally(() => {
      if (running === own) running = undefined;
    });
    const own = { outcome, isSamePerson };
    running = own;
    return outcome;
  };
}
