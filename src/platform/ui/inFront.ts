import { createContext } from 'react';

/** True in components of the front screen, false in screens that are covered or hidden. */
export const InFrontContext = createContext(true);
