import { useState } from 'react';
import { onlyOnce } from '@/store/onlyOnce';

/** One at a time: whoever presses again while something is under way gets its outcome. */
export const useOnlyOnce = () => useState(() => onlyOnce((run: () => Promise<unknown>) => run()))[0];
