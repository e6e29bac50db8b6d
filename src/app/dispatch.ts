import { runtime } from '@/core/runtime';
import type { Dispatch } from '@/store';

/** Uses the runtime, because the store is created after the modules that dispatch to it. */
export const dispatch: Dispatch = (action) => runtime.dispatch(action);
