import { useState } from 'react';
import { singleFlight } from './singleFlight';

/**
 * Runs one action at a time. If the shopper presses the button again meanwhile, the second call gets the same result.
 */
export const useSingleFlight = <Result = void>() =>
  useState(() => singleFlight((run: () => Promise<Result>) => run()))[0];
