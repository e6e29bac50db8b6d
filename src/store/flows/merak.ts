import { sharedFlows } from './shared';

/** The flows of the Indian edition. */
export const merakFlows = sharedFlows;
