import { useState } from 'react';
import { onlyOnce } from './onlyOnce';

/** One at a time: whoever presses again while something is under way gets its outcome. */
export const useOnlyOnce = <Result = void>() => useState(() => onlyOnce((run: () => Promise<Result>) => run()))[0];
