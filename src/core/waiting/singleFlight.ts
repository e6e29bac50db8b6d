import { rememberPerson } from '../person';

/**
 * Prevents `run` from running twice at the same time: a second call during the first one gets the same result. If the
 * signed-in member has changed since the first call, `run` starts again.
 */
export function singleFlight<Values extends unknown[], Result>(run: (...values: Values) => Promise<Result>) {
  let running: { outcome: Promise<Result>; isSamePerson: () => boolean } | undefined;
  return (...values: Values): Promise<Result> => {
    if (running?.isSamePerson()) return running.outcome;
    const isSamePerson = rememberPerson();
    const outcome = run(...values).finally(() => {
      if (running === flight) running = undefined;
    });
    const flight = { outcome, isSamePerson };
    running = flight;
    return outcome;
  };
}
