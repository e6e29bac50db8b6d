import { createContext } from 'react';

/** True inside the front screen, which is the one that the shopper uses. */
export const InFrontContext = createContext(true);
