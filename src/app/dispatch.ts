import { runtime } from '@/core/runtime';
import type { Dispatch } from '@/store';

/** The store is made after the modules that send to it. */
export const dispatch: Dispatch = (action) => runtime.dispatch(action);
