import { useState } from 'react';
import { singleFlight } from './singleFlight';

/** One at a time: whoever presses again while something is under way gets its outcome. */
export const useSingleFlight = <Result = void>() =>
  useState(() => singleFlight((run: () => Promise<Result>) => run()))[0];
