import { runtime } from '@/core/runtime';
import type { Dispatch } from '@/store';

/** Looks up the store at each call, because modules import this function before the store exists. */
export const dispatch: Dispatch = (action) => runtime.dispatch(action);
