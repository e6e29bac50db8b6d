import { useState } from 'react';
import { singleFlight } from './singleFlight';

/** Runs one action at a time. A press during an action gets the result of that action. */
export const useSingleFlight = <Result = void>() =>
  useState(() => singleFlight((run: () => Promise<Result>) => run()))[0];
